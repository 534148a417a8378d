#pragma once

#include "game/data/tables/pass.h"
#include "game/logic/feature_logic.h"
#include "game/logic/grant_result.h"

using DataTable::PassMissionType;

class PairedRewardItemModel;

// The pass of each cafe: missions bring experience, and each level has a free and a paid reward. A cafe without a pass
// answers false, zero or nothing.
class PassLogic : public FeatureLogic {
 public:
  PassLogic() { InitializeCafePass(); }

  void AddCafePass(int cafeIndex);  // opens it
  void InitializeCafePass();        // prepares the tracks of all that are open
  void InitializeCafePass(int cafeIndex);

  // ---- how far the player has come
  bool IsCafePassUnlocked(int cafeIndex) const;
  int GetCafePassLevel(int cafeIndex) const;
  // Gathered on this level, and what it takes to leave it; none on the last one.
  std::optional<std::pair<int, int>> GetExpOfLevel(int cafeIndex) const;
  float GetCafePassExpRatio(int cafeIndex) const;  // on the way to the next level
  int GetMissingExp(int cafeIndex) const;          // up to the last level, also of a pass that is still to come
  bool IsPassMaxLevel(int cafeIndex) const;
  bool IsCafePassCleared(int cafeIndex) const { return IsPassMaxLevel(cafeIndex); }

  // ---- the special package: a present for who reaches the last level in time, and waits for it then
  TimeSpan GetRemainCafePassSpecialRewardTime(int cafeIndex) const;
  void EarnSpecialPackage(int cafeIndex);             // if the player has just done so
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
  bool IsCafePassMissionGrantableAny() const;  // for a pass that needs more experience
  bool IsCafePassMissionGranted(int missionIndex) const;
  void SetCafePassMissionGranted(int missionIndex);
};
