#pragma once

#include "game/logic/feature_logic.h"

// Presents that belong to no other feature.
class RewardLogic : public FeatureLogic {
 public:
  bool ShouldPromoteFirstSignInReward();  // the player is still a guest
  void GrantFirstSignInReward();
};
