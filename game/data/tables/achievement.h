#pragma once

#include "game/data/tables/row.h"

namespace DataTable {
ENUM(AchievementType, SellProduct, HireWorker, Roasting, ReachMaxFame, CollectTip, CollectCheeseBox, CollectDutch,
     UseGachaTicket, CollectManager, CollectBeanCard)

// A step of a track. The thousands of the index are the track; after a step comes the next index or, without one, the
// next full hundred.
struct Achievement : Row {
  using Type = DataTable::AchievementType;

  int Index = 0;
  DataTable::AchievementType AchievementType{};
  int Condition = 0;
  int Level = 0;
  int Grade = 0;  // of the trophy; 4 ends the track
  ItemType RewardType_0{}, RewardType_1{};
  int RewardAmount_0 = 0, RewardAmount_1 = 0;
  int RewardIndex_0 = 0, RewardIndex_1 = 0;

  std::vector<::Item> AchievementRewards;
  int GetKey();
};

struct AchievementTrophy : Row {
  int Index = 0;

  int GetKey() { return Index; }
};
}  // namespace DataTable
