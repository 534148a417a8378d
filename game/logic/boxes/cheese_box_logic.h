/*
 * Supplies the steps that the base classes leave open: the fill time, the size of the reward and
 * its handover.
 */
#pragma once

#include "game/logic/boxes/reward_box_logic.h"

// The magician's stage fills with cheese.
class CheeseBoxLogic : public RewardBoxLogic {
 public:
  explicit CheeseBoxLogic(int cafeIndex);
  int FillSeconds() const override;
  std::vector<Item> Rewards(int multiplier) const override;

 protected:
  void Grant(const std::vector<Item>& rewards) override;
};
