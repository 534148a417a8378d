/*
 * Lists the columns of the skill tables and gathers numbered columns into lists. Each struct names
 * only the columns it adds to its base, so some lists are empty. The key is the skill's index
 * everywhere; only the collections and the showcase synergy need their own key function, to fill
 * their list first.
 */
#include "game/data/tables/skill.h"

namespace DataTable {
FIELDS(Skill, Index, Type, TypeParam)
FIELDS(ValueSkill, Value)
FIELDS(CoffeeBeanSkill)
FIELDS(BoostSkill)
FIELDS(CollectionSkill)
FIELDS(CoffeeBeanCollectionSkill, Param_01, Param_02, Param_03, Param_04, Param_05, Param_06, Param_07, Param_08)
FIELDS(ManagerCollectionSkill, ManagerIndex_1, ManagerIndex_2, ManagerIndex_3, ManagerIndex_4, ManagerIndex_5,
       ManagerIndex_6)
FIELDS(InteriorCollectionSkill, Param_01, Param_02, Param_03, Param_04, Param_05, Param_06, Param_07, Param_08,
       Param_09, Param_10)
FIELDS(ManagerActiveSkill, Value0, Value1, Value2, Value3, Duration, CoolTime)
FIELDS(ManagerPassiveSkill, Rarity)
FIELDS(SuddenQuestSkill, Duration, Rarity)
FIELDS(ShowcaseSynergySkill, CafeIndex, Level, MenuIndex_1, MenuIndex_2, MenuIndex_3, MenuIndex_4)

int CoffeeBeanCollectionSkill::GetKey() {
  // A collection may have fewer elements than columns: 11, 12 and six zeros give a list of two.
  ElementIndexes = FilledNumbers({Param_01, Param_02, Param_03, Param_04, Param_05, Param_06, Param_07, Param_08});
  return Index;
}

int ManagerCollectionSkill::GetKey() {
  // Goes into the list inherited from `CollectionSkill`, so all collections can be read alike.
  ElementIndexes =
      FilledNumbers({ManagerIndex_1, ManagerIndex_2, ManagerIndex_3, ManagerIndex_4, ManagerIndex_5, ManagerIndex_6});
  return Index;
}

int InteriorCollectionSkill::GetKey() {
  ElementIndexes = FilledNumbers(
      {Param_01, Param_02, Param_03, Param_04, Param_05, Param_06, Param_07, Param_08, Param_09, Param_10});
  return Index;
}

int ShowcaseSynergySkill::GetKey() {
  // Menus keep the order of the columns; they are not sorted.
  MenuIndexes = FilledNumbers({MenuIndex_1, MenuIndex_2, MenuIndex_3, MenuIndex_4});
  return Index;
}
}  // namespace DataTable
