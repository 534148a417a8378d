/*
 * Decides whether a red dot is shown, from the status of its source and from whether the dot was
 * already seen.
 */
#include "game/foundation/red_dot.h"

FIELDS(RedDot, Source, Parameter, OnApplyStatus, Dot, IsIgnoreWatchedStatus)
FIELDS(RedDot_String, Source, Parameter, OnApplyStatus)

void RedDot::Disabled() {
  RedDotView::Disabled();
  // Disappearing while the status is true counts as seen.
  if (_isDotActivated) _isDotWatched = true;
}

void RedDot::ApplyStatus(bool status) {
  _isDotActivated = status;
  // A false status forgets this, so the next true one shows the dot again.
  if (!status) _isDotWatched = false;
  bool isShown = status && (IsIgnoreWatchedStatus || !_isDotWatched);
  if (Dot) Dot->SetActive(isShown);
  RedDotView::ApplyStatus(isShown);
}
