#pragma once

#include "game/logic/feature_logic.h"
#include "game/foundation/big_number.h"
#include "game/logic/collectable_content_logic.h"

// The cold brew tower of one cafe: what the cafe earned while the player was away.
class DutchTowerLogic : public CollectableContentLogic {
 public:
  explicit DutchTowerLogic(int cafeIndex) {}
  BigNumber CoinReward, MouseCoinReward;
  int CashReward = 0;
  bool IsDutchFull() { return false; }
  void GetReward() {}
  void GetMultipliedReward(int multiplier) {}
};
