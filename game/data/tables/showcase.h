#pragma once

#include "game/data/tables/row.h"

namespace DataTable {
struct ShowcaseLevel : Row {
  int Level = 0;
  int LevelUpGemCost = 0;  // to the next level
  int ShowcaseCapacity = 0;
  int ExtraProductionRate = 0;  // percent

  int GetKey() { return Level; }
};
}  // namespace DataTable

// A cafe has a main showcase and its twin at the coffee bar.
constexpr int MainShowcaseOf(int cafeIndex) { return cafeIndex * 1000; }
constexpr int BarShowcaseOf(int cafeIndex) { return MainShowcaseOf(cafeIndex) + 300; }
