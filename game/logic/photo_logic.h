#pragma once

#include "game/data/items/item.h"
#include "game/logic/feature_logic.h"

// The reward for a photo: coins, once in a while for each cafe.
class PhotoLogic : public FeatureLogic {
 public:
  bool IsPhotoRewardGrantable(int cafeIndex);
  BigNumber GetPhotoRewardOfCoin(int cafeIndex);
  std::string GetPhotoRewardString(int cafeIndex) { return GetPhotoRewardOfCoin(cafeIndex).ToString(); }
  Item GrantPhotoReward();                    // in the current cafe
  void ResetPhotoRewardTimer(int cafeIndex);  // starts the wait
  static std::string GetPhotoRewardTimerKey(int cafeIndex);
};
