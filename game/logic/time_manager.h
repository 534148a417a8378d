#pragma once

#include "game/foundation/singleton.h"

ENUM(SkippableContent, Mastery, BeanPackaging)

class CountDownTimeModel;

// Updates every saved countdown once a second, and reports when a new day begins.
class TimeManager : public Singleton<TimeManager> {
 public:
  Event<> OnDailyReset;  // the local day changed, also while the game was closed

  void Initialize();
  void Dispose();
  static TimeSpan GetTimeSpanTilDailyReset();

  // Waits that can be shortened; null if there is nothing to wait for.
  static CountDownTimeModel* GetCountDownTimeModelBySkippableContent(SkippableContent content);
  static void SkipTimer(SkippableContent content, int64_t seconds);
  static void CompleteTimer(SkippableContent content);
  static int ConvertRemainTimeToGem(int remainingMinute);  // the price for skipping the wait

 private:
  void FollowClock();
  void BeginDayIfNew();
  Task<> StepRoutine();
  static void StepCountdowns();

  DateTime _lastStep;
};
