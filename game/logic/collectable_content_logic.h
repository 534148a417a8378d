#pragma once

#include "game/logic/feature_logic.h"

// What fills with time, also while the game is closed, and is collected.
class CollectableContentLogic : public FeatureLogic {
 public:
  Event<> OnGetRewarded;
  virtual void RefreshElapseTimeAndReward() {}
  virtual int MinMinute() { return 0; }
  virtual int MaxMinute() { return 0; }
  int ElapsedMinute() { return 0; }
  float ElapsedRatio() { return 0; }
  float RewardGrantableRatio() { return 0; }
};
