#pragma once

#include "game/foundation/singleton.h"

// Spreads queued callbacks over frames. After 5 idle seconds it destroys itself; the next Instance() is a new one.
class CallbackDistributorByFrame : public Singleton<CallbackDistributorByFrame> {
 public:
  void EnqueueRequest(Action action) { _reqQueue.push_back(std::move(action)); }
  void SetProcessableCountInAFrame(int count) { _requestCountProcessableInAFrame = std::max(count, 1); }

 protected:
  void OnStart() override;

 private:
  Task<> Distribute();

  std::deque<Action> _reqQueue;
  int _requestCountProcessableInAFrame = 1;
  int _processedRequestCount = 0;  // since the last frame break
};
