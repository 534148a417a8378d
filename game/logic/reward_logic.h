#pragma once

#include "game/logic/feature_logic.h"

// Presents that belong to no other feature.
class RewardLogic : public FeatureLogic {
 public:
  RewardLogic();

  bool ShouldPromoteFirstSignInReward();  // the player is still a guest
  void NoteSignInBegun();                 // so that the present is not lost if the game ends in between
  void GrantFirstSignInReward();          // once for each save
  void GrantPreOrderReward();             // to every player, once for each save
};
