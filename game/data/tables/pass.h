#pragma once

#include "game/data/tables/row.h"

// Each cafe after the first has its own pass, with its own tables.
namespace DataTable {
ENUM(PassMissionType, WatchCatStory, SellProduct, GetMouseCoin, CollectTip, CollectDutch)

struct CafePass : Row {
  int Level = 0;
  int RequireExp = 0;     // from the level before
  int CumulativeExp = 0;  // from the start
  ItemType FreeRewardType{}, PaidRewardType{};
  int FreeRewardAmount = 0, PaidRewardAmount = 0;
  int FreeRewardIndex = 0, PaidRewardIndex = 0;

  std::optional<::Item> FreeReward, PaidReward;
  int GetKey();
};

struct PassMission : Row {
  using Type = DataTable::PassMissionType;

  int Index = 0;  // 10000 to 19999 are reset each day
  int Order = 0;
  DataTable::PassMissionType PassMissionType{};
  int MissionTypeParam = 0;  // for WatchCatStory the key of the story
  int MissionGoal = 0;
  bool IsDailyMission = false;  // only shown
  int Exp = 0;

  int GetKey() { return Index; }
};
}  // namespace DataTable

// Also for the missions of a season.
constexpr bool IsDailyPassMission(int missionIndex) { return missionIndex / 10000 == 1; }
