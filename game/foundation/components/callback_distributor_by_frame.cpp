/*
 * Works through queued callbacks in order of arrival, pausing for a frame whenever the set count
 * is reached.
 */
#include "game/foundation/components/callback_distributor_by_frame.h"

constexpr double WaitSecondsForAnyRequestQueue = 5;

void CallbackDistributorByFrame::OnStart() { StartRoutine(Distribute()); }

Task<> CallbackDistributorByFrame::Distribute() {
  co_await NextFrame();
  while (true) {
    while (!_reqQueue.empty()) {
      Action request = std::move(_reqQueue.front());
      _reqQueue.pop_front();
      Log::Guard("CallbackDistributorByFrame", request);
      if (++_processedRequestCount < _requestCountProcessableInAFrame) continue;
      _processedRequestCount = 0;
      co_await NextFrame();
    }
    co_await Seconds(WaitSecondsForAnyRequestQueue);
    // Requests that came in during the pause wait until it ends, then keep the object alive.
    if (_reqQueue.empty()) {
      Object().Destroy();
      co_return;
    }
  }
}
