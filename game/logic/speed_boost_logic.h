/*
 * Keeps no state: the cafe index is ignored, both queries answer false, and the other two methods
 * do nothing.
 */
#pragma once

#include "game/logic/feature_logic.h"
#include "game/logic/collectable_content_logic.h"

// The jazz box of one cafe.
class SpeedBoostLogic : public CollectableContentLogic {
 public:
  explicit SpeedBoostLogic(int cafeIndex) {}
  bool IsFull() { return false; }
  bool IsFreeAd() { return false; }
  void SetAsFreeAd() {}
  void ForceFillSpeedBoostBox() {}
};
