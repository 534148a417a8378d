#pragma once

#include "game/data/items/item.h"
#include "game/logic/boxes/collectable_content_logic.h"

ENUM(PaidCheeseTowerState, Hidden, Closed, Open)

// The cheese truck, one for the whole game, fills with mouse coins.
class PaidCheeseTowerLogic : public CollectableContentLogic {
 public:
  BigNumber MouseCoinReward;

  PaidCheeseTowerLogic();
  int Level();
  static float EfficiencyAt(int level) { return std::sqrt(static_cast<float>(level)); }  // 1 at level 1
  int MinMinute() override { return 10; }
  int MaxMinute() override;
  void RefreshElapseTimeAndReward() override;
  BigNumber GetRewardByCafeIndex(int cafeIndex);
  BigNumber GetNextLevelRewardByCafeIndex(int cafeIndex);
  void InitializePaidCheeseTowerLevel();
  std::optional<Item> LevelUpPaidCheeseTower();  // returns the skin that some levels give
  PaidCheeseTowerState GetTowerState(int cafeIndex);

  // ---- now and then, a closed truck offers itself for sale
  float PromotionElapsedRatio();  // due from 1 on
  void ResetPromotionTimer();

 protected:
  void GetRewardSuccessfully(int multiplier) override;

 private:
  BigNumber RewardAtLevel(int cafeIndex, int level);
};
