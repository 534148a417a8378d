/*
 * Lists the columns of the two quest tables and gathers the reward columns of a main quest into
 * one list.
 */
#include "game/data/tables/quest.h"

namespace DataTable {
FIELDS(MainQuest, CafeId, Order, QuestIndex, CurrentExp, QuestType, Condition_0, Condition_1, Condition_2, Condition_3,
       RewardType_0, RewardAmount_0, RewardIndex_0, RewardType_1, RewardAmount_1, RewardIndex_1)
FIELDS(SpecialOrderQuest, QuestIndex, CatIndex, StoryIndex, CatBookIndex, RecipeIndex_0, RecipeAmount_0, RecipeIndex_1,
       RecipeAmount_1)

int MainQuest::GetKey() {
  // With only the second reward filled, the list has one item, so positions need not match column
  // numbers.
  Rewards = FilledItems({{RewardType_0, RewardAmount_0, RewardIndex_0}, {RewardType_1, RewardAmount_1, RewardIndex_1}});
  return CafeId;
}
}  // namespace DataTable
