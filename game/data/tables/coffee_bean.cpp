/*
 * Lists the fields of beans and flavours; asking a bean for its key also gathers its numbered
 * columns into vectors.
 */
#include "game/data/tables/coffee_bean.h"

namespace DataTable {
FIELDS(CoffeeBean, Index, Number, IsInitialGroup, Body, Sweet, Acid, Bitter, Rarity, Overall, Flavor_01, Flavor_02,
       Flavor_03, SkillIndex_01, SkillIndex_02)
FIELDS(CoffeeFlavor, Index, Flavor, Color)

int CoffeeBean::GetKey() {
  Flavors = FilledNumbers({Flavor_01, Flavor_02, Flavor_03});
  SkillIndexes = FilledNumbers({SkillIndex_01, SkillIndex_02});
  return Index;
}
}  // namespace DataTable
