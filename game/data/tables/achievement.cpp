/*
 * Names the columns of the achievement tables; GetKey also gathers the two rewards of a step into
 * AchievementRewards, which is empty until then.
 */
#include "game/data/tables/achievement.h"

namespace DataTable {
FIELDS(Achievement, Index, AchievementType, Condition, Level, Grade, RewardType_0, RewardAmount_0, RewardIndex_0,
       RewardType_1, RewardAmount_1, RewardIndex_1)
FIELDS(AchievementTrophy, Index)

int Achievement::GetKey() {
  AchievementRewards =
      FilledItems({{RewardType_0, RewardAmount_0, RewardIndex_0}, {RewardType_1, RewardAmount_1, RewardIndex_1}});
  return Index;
}
}  // namespace DataTable
