#pragma once

#include "game/save/save_record.h"

// A countdown that continues while the game is closed: an upgrade, a buff, an offer of the shop. `TimeManager` executes
// it when it ends; the effect depends on its key.
class CountDownTimeModel : public SaveRecord {
 public:
  static constexpr auto PromotionKey = "promo";  // of all promotions of the shop

  std::string Key;
  DateTime StartTime, EndTime;  // by the server's clock, to the second
  std::vector<int> IntParams;
  bool IsExecuted = false;

  Event<CountDownTimeModel*> OnTimerTextUpdate;  // each second
  Action OnExecuted;                             // lost when the game restarts

  CountDownTimeModel() = default;
  CountDownTimeModel(std::string key, DateTime startTime, DateTime endTime, std::vector<int> intParams = {});
  void Store(SaveFields& save) override;

  void SetStartTime(DateTime time);
  void SetEndTime(DateTime time);
  void SkipTime(int64_t sec);  // as if this much more time had passed
  void AddEndTime(int64_t sec);

  int GetPassedSeconds() const;
  int GetRemainSeconds() const;
  float GetSliderValue() const;  // the part that has passed, from 0 to 1
  std::string GetTimerText() const;
  static std::string GetTimerTextFromSec(int sec);  // 1d 2h 3m, 2h 3m 4s, 3m 4s or 4s

  bool IsTimeUp() const;
  void InvokeTimer() { OnTimerTextUpdate.Raise(this); }
  void Execute();

 protected:
  void StoreTimes(SaveFields& save);  // all but the key

 private:
  void CompleteMasteryUpgrade();
};
