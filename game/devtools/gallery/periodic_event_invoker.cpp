/*
 * Counts the interval down frame by frame, and starts it anew before listeners hear the event.
 */
#include "game/devtools/gallery/periodic_event_invoker.h"

FIELDS(PeriodicEventInvoker, IntervalSec, IntervalEvent, ResetCoolTime)

void PeriodicEventInvoker::Frame() {
  _cooltimeSec -= Clock::Delta();
  if (_cooltimeSec > 0) return;
  ResetCoolTime();
  IntervalEvent.Raise();
}
