/*
 * Lists the fields of pass levels and missions; asking a level for its key also derives its two
 * rewards.
 */
#include "game/data/tables/pass.h"

namespace DataTable {
FIELDS(CafePass, Level, RequireExp, CumulativeExp, FreeRewardType, FreeRewardAmount, FreeRewardIndex, PaidRewardType,
       PaidRewardAmount, PaidRewardIndex)
FIELDS(PassMission, Index, Order, PassMissionType, MissionTypeParam, MissionGoal, IsDailyMission, Exp)

int CafePass::GetKey() {
  // Free and paid rewards are separate optionals, so test each before use.
  FreeReward = FilledItem({FreeRewardType, FreeRewardAmount, FreeRewardIndex});
  PaidReward = FilledItem({PaidRewardType, PaidRewardAmount, PaidRewardIndex});
  return Level;
}
}  // namespace DataTable
