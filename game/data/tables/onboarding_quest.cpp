/*
 * Lists the fields of the first days' missions and rewards; their key getters also derive the
 * condition and reward members.
 */
#include "game/data/tables/onboarding_quest.h"

namespace DataTable {
FIELDS(OnboardingQuest, Chapter, Order, QuestIndex, QuestType, Condition_0, Condition_1, Condition_2, Condition_3,
       Condition_4, RewardType_0, RewardAmount_0, RewardIndex_0, RewardType_1, RewardAmount_1, RewardIndex_1)
FIELDS(OnboardingQuestType, QuestType, IsAccumulable)
FIELDS(OnboardingQuestReward, Key, RewardType, RewardAmount, RewardIndex, IsHighlightedLevel)

int OnboardingQuest::GetKey() {
  // Condition_0 stays out because Target returns it directly, except for UpgradeManyTower, where
  // three entries in Conditions make the target 3.
  Conditions = FilledNumbers({Condition_1, Condition_2, Condition_3, Condition_4});
  Rewards = FilledItems({{RewardType_0, RewardAmount_0, RewardIndex_0}, {RewardType_1, RewardAmount_1, RewardIndex_1}});
  return QuestIndex;
}

int OnboardingQuestReward::GetKey() {
  Reward = FilledItem({RewardType, RewardAmount, RewardIndex});
  return Key;
}
}  // namespace DataTable
