#pragma once

#include "game/data/items/item.h"
#include "game/logic/feature_logic.h"

// What a photo is paid: coins, once in a while for each cafe.
class PhotoLogic : public FeatureLogic {
 public:
  bool IsPhotoRewardGrantable(int cafeIndex);
  BigNumber GetPhotoRewardOfCoin(int cafeIndex);
  std::string GetPhotoRewardString(int cafeIndex) { return GetPhotoRewardOfCoin(cafeIndex).ToString(); }
  Item GrantPhotoReward();                    // in the current cafe
  void ResetPhotoRewardTimer(int cafeIndex);  // the wait begins now
  static std::string GetPhotoRewardTimerKey(int cafeIndex);
};
