#pragma once

#include "game/data/tables/row.h"

namespace DataTable {
struct CoffeeBean : Row {
  int Index = 0;
  int Number = 0;               // on the card
  bool IsInitialGroup = false;  // the first roast can give it
  int Body = 0, Sweet = 0, Acid = 0, Bitter = 0;
  int Rarity = 0;
  int Overall = 0;  // the score that a roast must reach
  int Flavor_01 = 0, Flavor_02 = 0, Flavor_03 = 0;
  int SkillIndex_01 = 0, SkillIndex_02 = 0;

  std::vector<int> Flavors, SkillIndexes;
  int GetKey();
};

struct CoffeeFlavor : Row {
  int Index = 0;
  std::string Flavor;
  std::string Color;  // of its name

  int GetKey() { return Index; }
};
}  // namespace DataTable
