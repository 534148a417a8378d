#pragma once

#include "game/logic/boxes/floor_box_logic.h"

// A box that pays once or, for an ad, many times as much. Who takes it plainly gets a better offer the next time. What
// it pays follows the cafe's income, not the time that it has waited.
class RewardBoxLogic : public FloorBoxLogic {
 public:
  virtual std::vector<Item> Rewards(int multiplier) const = 0;
  void GetReward();
  void GetMultipliedReward();  // the offer falls back at once, also when the ad fails

  int GetAdRewardMultiplier() const;
  int AdRewardStep() const { return _adRewardStep; }  // 0 for the first offer

 protected:
  using FloorBoxLogic::FloorBoxLogic;

 private:
  int _adRewardStep = 0;
};
