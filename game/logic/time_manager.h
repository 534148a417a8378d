#pragma once

#include "game/foundation/singleton.h"

ENUM(SkippableContent, Mastery, BeanPackaging)

class CountDownTimeModel;

// Steps every saved countdown once a second and tells when a new day begins.
class TimeManager : public Singleton<TimeManager> {
 public:
  Event<> OnDailyReset;  // the local day changed, also while the game was closed

  void Initialize();
  void Dispose();
  static TimeSpan GetTimeSpanTilDailyReset();

  // Waits that can be shortened: none when nothing is to wait for.
  static CountDownTimeModel* GetCountDownTimeModelBySkippableContent(SkippableContent content);
  static void SkipTimer(SkippableContent content, int64_t seconds);
  static void CompleteTimer(SkippableContent content);
  static int ConvertRemainTimeToGem(int remainingMinute);  // the price of not waiting

 private:
  void FollowClock();
  void BeginDayIfNew();
  Task<> StepRoutine();
  static void StepCountdowns();

  DateTime _lastStep;
};
