#pragma once

#include "game/foundation/share.h"
#include "game/logic/feature_logic.h"

// Something that fills over time, even while the game is closed, until the player collects it. The save has the time
// when it began to fill.
class CollectableContentLogic : public FeatureLogic {
 public:
  // The player tried to collect it too early. The argument is the first minute in which this is possible.
  static inline const Static<Event<int>> OnTooEarly;
  Event<> OnGetRewarding, OnGetRewarded;

  virtual int MinMinute() = 0;  // until it can be collected
  virtual int MaxMinute() = 0;  // until it is full
  virtual void RefreshElapseTimeAndReward() = 0;
  void GetReward();                                    // collects what is there, unless it is too early
  virtual void GetMultipliedReward(int multiplier) {}  // for an ad, where one is offered

  int ElapsedSecond();
  int ElapsedMinute() { return std::min(MaxMinute(), ElapsedSecond() / 60); }
  float ElapsedRatio() { return ShareOf(ElapsedMinute(), MaxMinute()); }
  float RewardGrantableRatio() { return ShareOf(MinMinute(), MaxMinute()); }
  bool IsElapsedMinuteReachedMax() { return ElapsedMinute() >= MaxMinute(); }
  bool IsCollectable() { return ElapsedMinute() >= MinMinute(); }
  void InitializeTimer();                  // starts it, unless it is running
  void AddTimerPassedSeconds(int second);  // fills it faster

 protected:
  explicit CollectableContentLogic(std::string timerKey) : _timerKey(std::move(timerKey)) {}
  virtual void GetRewardSuccessfully(int multiplier) = 0;
  void EmptyTimer();

  const std::string _timerKey;
  Routine _watchingAd;  // while it runs, nothing else can collect
};
