#pragma once

#include "game/data/tables/row.h"

namespace DataTable {
// Cafes are numbered from 0, without gaps.
struct Cafe : Row {
  int Index = 0;
  int UnlockPrice = 0;  // cash
  int RequireFame = 0;  // of the cafe before it
  int RequireManagerCount = 0;

  int PrestigeTokenPerTotalLevelRate = 0;  // percent
  int PrestigeLevelCondition = 0;          // sum of the levels of all towers
  int RequirePrestigeGem = 0;
  int CafePassDayDuration = 0;

  float CameraBoundary_Top = 0, CameraBoundary_Bottom = 0, CameraBoundary_Left = 0, CameraBoundary_Right = 0;
  float CameraBoundary_Floor = 0, CameraMaxZoomIn = 0, CameraMaxZoomOut = 0;

  int GetKey() { return Index; }
};

// The fame that each star of a cafe's medal requires. The last one is the maximum fame of the cafe.
struct Fame : Row {
  int CafeId = 0;
  int RequireFame_Star1 = 0, RequireFame_Star2 = 0, RequireFame_Star3 = 0, RequireFame_Star4 = 0, RequireFame_Star5 = 0;

  std::vector<int> RequireFames;
  int GetKey();
};

// The fame that the player's deeds bring.
struct FameAcquire : Row {
  int CafeId = 0;
  int QuestClear = 0;  // unused
  int BuildTower = 0;
  int UpgradeTower = 0;  // for each level
  int HireWorker = 0;

  int GetKey() { return CafeId; }
};

// The player's level depends on the fame of all cafes together.
struct UserLevel : Row {
  int Level = 0;
  int RequireFame = 0;
  ItemType RewardType_0{}, RewardType_1{}, RewardType_2{};
  int RewardAmount_0 = 0, RewardAmount_1 = 0, RewardAmount_2 = 0;
  int RewardIndex_0 = 0, RewardIndex_1 = 0, RewardIndex_2 = 0;

  std::vector<::Item> Rewards;
  int GetKey();
};

// A number that the player's profile shows.
struct Stat : Row {
  int Index = 0;

  int GetKey() { return Index; }
};
}  // namespace DataTable

// What the player's profile counts: the rows of `Stat`.
namespace StatId {
constexpr int CollectedQuests = 10000;
constexpr int TreatedCats = 10001;
constexpr int TouchedMice = 10002;
constexpr int TowerLevels = 10003;
constexpr int ShowcaseSales = 10004;
constexpr int Photos = 10005;
}  // namespace StatId
