/*
 * Turns the reward columns of several tables into items when a row is loaded. Packs and post
 * rewards keep a list without the empty cells, a gacha reward an optional item and a chest reward
 * a plain one. Attendance and honor rewards add no columns and inherit the key function of the
 * post reward.
 */
#include "game/data/tables/reward.h"

namespace DataTable {
FIELDS(ItemPack, Index, RewardType_0, RewardAmount_0, RewardIndex_0, RewardType_1, RewardAmount_1, RewardIndex_1,
       RewardType_2, RewardAmount_2, RewardIndex_2, RewardType_3, RewardAmount_3, RewardIndex_3, RewardType_4,
       RewardAmount_4, RewardIndex_4, RewardType_5, RewardAmount_5, RewardIndex_5, RewardType_6, RewardAmount_6,
       RewardIndex_6, RewardType_7, RewardAmount_7, RewardIndex_7, RewardType_8, RewardAmount_8, RewardIndex_8,
       RewardType_9, RewardAmount_9, RewardIndex_9)
FIELDS(ChestReward, Key, RewardType, RewardAmount, RewardIndex, Percentage, Probability)
FIELDS(PostReward, Key, RewardType, RewardAmount, RewardIndex)
FIELDS(AttendanceReward)
FIELDS(MentoringHonorReward)
FIELDS(MentoringGachaReward, Key, RewardType, RewardAmount, RewardIndex, Percentage, Probability)

int ItemPack::GetKey() {
  // A gap between filled columns closes up: with only 0 and 3 filled, the list has two items, at
  // positions 0 and 1.
  RewardItems = FilledItems({{RewardType_0, RewardAmount_0, RewardIndex_0},
                             {RewardType_1, RewardAmount_1, RewardIndex_1},
                             {RewardType_2, RewardAmount_2, RewardIndex_2},
                             {RewardType_3, RewardAmount_3, RewardIndex_3},
                             {RewardType_4, RewardAmount_4, RewardIndex_4},
                             {RewardType_5, RewardAmount_5, RewardIndex_5},
                             {RewardType_6, RewardAmount_6, RewardIndex_6},
                             {RewardType_7, RewardAmount_7, RewardIndex_7},
                             {RewardType_8, RewardAmount_8, RewardIndex_8},
                             {RewardType_9, RewardAmount_9, RewardIndex_9}});
  return Index;
}

int ChestReward::GetKey() {
  // Not filtered, unlike the gacha reward: a row of type None still yields an item.
  RewardItem = Item{RewardType, RewardAmount, RewardIndex};
  return Key;
}

std::string PostReward::GetKey() {
  // Type None gives an empty list, but the row keeps its key.
  RewardItems = FilledItems({{RewardType, RewardAmount, RewardIndex}});
  return Key;
}

int MentoringGachaReward::GetKey() {
  // Empty for type None, so a reader has to check before using it.
  RewardItem = FilledItem({RewardType, RewardAmount, RewardIndex});
  return Key;
}
}  // namespace DataTable
