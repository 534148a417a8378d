#pragma once

#include "game/logic/boxes/floor_box_logic.h"

// A box that pays its reward or, for an ad, a multiple of it. Players who collect it without an ad get a better offer
// the next time. The reward depends on the cafe's income, not on how long the box has been full.
class RewardBoxLogic : public FloorBoxLogic {
 public:
  virtual std::vector<Item> Rewards(int multiplier) const = 0;
  void GetReward();
  void GetMultipliedReward();  // resets the offer at once, even if the ad fails

  int GetAdRewardMultiplier() const;
  int AdRewardStep() const { return _adRewardStep; }  // 0 for the first offer

 protected:
  using FloorBoxLogic::FloorBoxLogic;

 private:
  int _adRewardStep = 0;
};
