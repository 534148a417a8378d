#include "game/foundation/red_dot.h"

FIELDS(RedDot, Source, Parameter, OnApplyStatus, SetParameter, IsIgnoreWatchedStatus)
FIELDS(RedDot_String, Source, Parameter, OnApplyStatus, SetParameter)

void RedDot::Disabled() {
  RedDotView::Disabled();
  if (_isDotActivated) _isDotWatched = true;
}

void RedDot::ApplyStatus(bool status) {
  _isDotActivated = status;
  if (!status) _isDotWatched = false;
  RedDotView::ApplyStatus(status && (IsIgnoreWatchedStatus || !_isDotWatched));
}
