#pragma once

#include "game/logic/feature_logic.h"

// Taking pictures in the cafe.
class PhotoLogic : public FeatureLogic {
 public:
  bool IsPhotoMode() { return false; }
  bool IsPhotoRewardGrantable(int cafeIndex) { return false; }
};
