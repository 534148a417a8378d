#pragma once

#include "game/data/tables/pass.h"
#include "game/logic/feature_logic.h"
#include "game/logic/grant_result.h"

using DataTable::PassMissionType;

class PairedRewardItemModel;

// The pass of each cafe: missions give experience, and each level has a free and a paid reward. For a cafe without a
// pass, functions return false, zero or nothing.
class PassLogic : public FeatureLogic {
 public:
  PassLogic() { InitializeCafePass(); }

  void AddCafePass(int cafeIndex);  // unlocks it
  void InitializeCafePass();        // prepares the tracks of all unlocked passes
  void InitializeCafePass(int cafeIndex);

  // ---- how far the player has come
  bool IsCafePassUnlocked(int cafeIndex) const;
  int GetCafePassLevel(int cafeIndex) const;
  // The experience gained on this level, and the amount needed for the next one. Empty on the last level.
  std::optional<std::pair<int, int>> GetExpOfLevel(int cafeIndex) const;
  float GetCafePassExpRatio(int cafeIndex) const;  // progress to the next level
  int GetMissingExp(int cafeIndex) const;          // up to the last level, even for a locked pass
  static int GemsForExp(double exp);               // the price of this much experience
  bool IsPassMaxLevel(int cafeIndex) const;
  bool IsCafePassCleared(int cafeIndex) const { return IsPassMaxLevel(cafeIndex); }

  // ---- the special package: a present for players who reach the last level in time. It waits until it is taken
  TimeSpan GetRemainCafePassSpecialRewardTime(int cafeIndex) const;
  void EarnSpecialPackage(int cafeIndex);             // if the player has just reached it
  bool HasEarnedSpecialPackage(int cafeIndex) const;  // and not taken it yet
  std::vector<Item> TakeSpecialPackage(int cafeIndex);

  // ---- the track
  std::vector<PairedRewardItemModel*> GetPairedRewards(int cafeIndex) const;
  bool IsPaidCafePassPurchased(int cafeIndex) const;
  bool HasGrantableReward(int cafeIndex) const;
  GrantResult GrantAllRewards(int cafeIndex);

  // ---- the missions of the current cafe
  void AddCafePassMissionValue(PassMissionType type, int value);
  bool IsCafePassMissionGrantable(int missionIndex) const;
  bool IsCafePassMissionGrantableAny() const;  // only for a pass that still needs experience
  bool IsCafePassMissionGranted(int missionIndex) const;
  void SetCafePassMissionGranted(int missionIndex);
};
