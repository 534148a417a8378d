#pragma once

#include "game/logic/boxes/reward_box_logic.h"

// The jar on the counter fills with coins and a little cash.
class TipBoxLogic : public RewardBoxLogic {
 public:
  explicit TipBoxLogic(int cafeIndex);
  int FillSeconds() const override;
  std::vector<Item> Rewards(int multiplier) const override;

 protected:
  bool CanFill() override;
  void Grant(const std::vector<Item>& rewards) override;
};
