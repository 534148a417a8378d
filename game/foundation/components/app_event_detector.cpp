/*
 * Forwards the program's focus and pause signals to the events of the component.
 */
#include "game/foundation/components/app_event_detector.h"

FIELDS(AppEventDetector, OnAppFocused, OnAppPaused)

void AppEventDetector::Created() {
  Listen(Program::OnFocused, [this](bool isFocused) { OnAppFocused.Raise(isFocused); });
  Listen(Program::OnPaused, [this](bool isPaused) { OnAppPaused.Raise(isPaused); });
}
