/*
 * Lists the fields of the manager tables; asking a skill reward for its key also builds its item.
 */
#include "game/data/tables/manager.h"

namespace DataTable {
FIELDS(Manager, Index, Rarity, ClickSound, SkillType, ActiveSkillAnimType, ActiveSkillIndex, FixedPassiveSkillIndex)
FIELDS(ManagerLevel, Level, NeedCard, AddSkillEfficiency, AddPassiveSkill)
FIELDS(ManagerPercentage, Index, NormalPercentage, SpecialPercentage, Normal, Special)
FIELDS(ManagerSkillReward, Key, RewardType, RewardAmount, RewardIndex)

int ManagerSkillReward::GetKey() {
  // Until this runs, RewardItem is only a default item.
  RewardItem = Item{RewardType, RewardAmount, RewardIndex};
  return Key;
}
}  // namespace DataTable
