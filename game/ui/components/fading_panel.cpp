/*
 * Shows or hides a container softly, acting only when the wanted state differs from the present
 * one.
 */
#include "game/ui/components/fading_panel.h"

FIELDS(FadingPanel, SetActive)

void FadingPanel::SetActive(bool isActive) {
  if (isActive == !IsHidden()) return;
  if (isActive)
    Show();
  else
    Hide(false);
}
