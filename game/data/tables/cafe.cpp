/*
 * Names the columns of the tables for cafes, fame and user levels. Fame and UserLevel have
 * numbered columns that belong together, and their GetKey gathers these into one list before it
 * returns the key of the row.
 */
#include "game/data/tables/cafe.h"

namespace DataTable {
FIELDS(Cafe, Index, UnlockPrice, RequireFame, RequireManagerCount, PrestigeTokenPerTotalLevelRate,
       PrestigeLevelCondition, RequirePrestigeGem, CafePassDayDuration, CameraBoundary_Top, CameraBoundary_Bottom,
       CameraBoundary_Left, CameraBoundary_Right, CameraBoundary_Floor, CameraMaxZoomIn, CameraMaxZoomOut)
FIELDS(Fame, CafeId, RequireFame_Star1, RequireFame_Star2, RequireFame_Star3, RequireFame_Star4, RequireFame_Star5)
FIELDS(FameAcquire, CafeId, QuestClear, BuildTower, UpgradeTower, HireWorker)
FIELDS(UserLevel, Level, RequireFame, RewardType_0, RewardAmount_0, RewardIndex_0, RewardType_1, RewardAmount_1,
       RewardIndex_1, RewardType_2, RewardAmount_2, RewardIndex_2)
FIELDS(Stat, Index)

int Fame::GetKey() {
  // The order matters: position 0 holds the fame for the first star, and position 4 that for the
  // fifth.
  RequireFames = {RequireFame_Star1, RequireFame_Star2, RequireFame_Star3, RequireFame_Star4, RequireFame_Star5};
  return CafeId;
}

int UserLevel::GetKey() {
  // Each group is the type, amount and index of one reward, in this order.
  Rewards = FilledItems({{RewardType_0, RewardAmount_0, RewardIndex_0},
                         {RewardType_1, RewardAmount_1, RewardIndex_1},
                         {RewardType_2, RewardAmount_2, RewardIndex_2}});
  return Level;
}
}  // namespace DataTable
