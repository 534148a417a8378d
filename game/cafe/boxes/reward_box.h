#pragma once

#include "game/cafe/boxes/floor_box.h"
#include "game/logic/boxes/reward_box_logic.h"

// A box whose rewards fly to their counters.
class RewardBox : public FloorBox {
 public:
  RewardBoxLogic& Logic() override = 0;
  void Enabled() override;

 protected:
  virtual void ShowPayment() {}

 private:
  void OnGetReward(const std::vector<Item>& rewards);
};
