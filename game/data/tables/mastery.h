#pragma once

#include "game/data/items/content.h"
#include "game/data/tables/row.h"

namespace DataTable {
// What the cafe learns by doing: a track has a row for each of its levels, from 1.
struct Mastery : Row {
  int Index = 0, Level = 0;
  ContentType RequireContent{};  // opens the track; told by level 1
  int LevelUpCondition = 0;      // experience
  int LevelUpCost = 0;           // cash
  int LevelUpTime = 0;           // minutes
  int Param0 = 0, Param1 = 0, Param2 = 0;
  std::string CountLocalKey;  // the term that describes the effect

  int GetKey() { return Index; }
  int GetSecondKey() { return Level; }
};
}  // namespace DataTable
