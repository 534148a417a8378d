#pragma once

#include "game/data/tables/pass.h"
#include "game/logic/feature_logic.h"

using DataTable::PassMissionType;

// The pass of each cafe: a track of rewards, free and paid.
class PassLogic : public FeatureLogic {
 public:
  void AddCafePass(int cafeIndex) {}
  void AddCafePassMissionValue(PassMissionType type, int value) {}
  bool IsCafePassUnlocked(int cafeIndex) { return false; }
  bool IsPassMaxLevel(int cafeIndex) { return false; }
  bool IsCafePassCleared(int cafeIndex) { return false; }
  bool HasGrantableReward(int cafeIndex) { return false; }
  bool IsCafePassMissionGrantableAny() { return false; }
  TimeSpan GetRemainCafePassSpecialRewardTime(int cafeIndex) { return {}; }
};
