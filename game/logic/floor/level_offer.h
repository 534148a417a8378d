#pragma once

#include "game/foundation/big_number.h"

class TowerModel;

// What an upgrade button buys: the next level, or 10 or 100 levels at once for rich players who have renovated the
// cafe.
struct LevelOffer {
  int Levels = 1;
  BigNumber Price, FullPrice;  // with and without discount tickets

  explicit LevelOffer(const TowerModel& tower);
  std::string StepText() const;  // " +100", or nothing for one level

  static BigNumber PriceOf(const TowerModel& tower, int levels, int tickets);
};
