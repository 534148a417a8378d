#pragma once

#include "game/foundation/share.h"
#include "game/logic/feature_logic.h"

// What fills with time, also while the game is closed, and is collected. The save keeps the moment from which it
// counts.
class CollectableContentLogic : public FeatureLogic {
 public:
  // The player asked for what has only begun to fill, and can be collected from this minute on.
  static inline const Static<Event<int>> OnTooEarly;
  Event<> OnGetRewarding, OnGetRewarded;

  virtual int MinMinute() = 0;  // before it can be collected
  virtual int MaxMinute() = 0;  // when it is full
  virtual void RefreshElapseTimeAndReward() = 0;
  void GetReward();                                    // what is there now, unless it is too early
  virtual void GetMultipliedReward(int multiplier) {}  // for an ad, where one is offered

  int ElapsedSecond();
  int ElapsedMinute() { return std::min(MaxMinute(), ElapsedSecond() / 60); }
  float ElapsedRatio() { return ShareOf(ElapsedMinute(), MaxMinute()); }
  float RewardGrantableRatio() { return ShareOf(MinMinute(), MaxMinute()); }
  bool IsElapsedMinuteReachedMax() { return ElapsedMinute() >= MaxMinute(); }
  bool IsCollectable() { return ElapsedMinute() >= MinMinute(); }
  void InitializeTimer();                  // begins to count, if it does not yet
  void AddTimerPassedSeconds(int second);  // it fills faster

 protected:
  explicit CollectableContentLogic(std::string timerKey) : _timerKey(std::move(timerKey)) {}
  virtual void GetRewardSuccessfully(int multiplier) = 0;
  void EmptyTimer();

  const std::string _timerKey;
  Routine _watchingAd;  // meanwhile nothing else collects
};
