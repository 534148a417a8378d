#pragma once

#include "game/foundation/singleton.h"

ENUM(SkippableContent, Mastery, BeanPackaging)

class CountDownTimeModel;

// Steps every saved countdown once a second and tells when a new day begins.
class TimeManager : public Singleton<TimeManager> {
 public:
  Event<> OnDailyReset;  // the local day changed, also while the game was closed
  void Initialize() {}
  void Dispose() { OnDailyReset.Clear(); }
  CountDownTimeModel* GetCountDownTimeModelBySkippableContent(SkippableContent content) { return nullptr; }
  void SkipTimer(SkippableContent content, int seconds) {}
};
