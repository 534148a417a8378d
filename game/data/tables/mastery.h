#pragma once

#include "game/data/items/content.h"
#include "game/data/tables/row.h"

namespace DataTable {
// What the cafe learns by doing: a track has a row for each of its levels, from 1.
struct Mastery : Row {
  int Index = 0, Level = 0;
  ContentType RequireContent{};  // unlocks the track; read from level 1
  int LevelUpCondition = 0;      // experience
  int LevelUpCost = 0;           // cash
  int LevelUpTime = 0;           // minutes
  int Param0 = 0, Param1 = 0, Param2 = 0;
  std::string CountLocalKey;  // the term that describes the effect

  int GetKey() { return Index; }
  int GetSecondKey() { return Level; }
};
}  // namespace DataTable

// The masteries, and what `Param0` is for each.
namespace MasteryId {
constexpr int MakeOrder = 10000;      // orders in the plan
constexpr int Crew = 10001;           // most mice at a tower
constexpr int Roastery = 10002;       // most roasting tickets
constexpr int HandDrip = 10003;       // price of drip coffee, in percent
constexpr int TipBoxCoin = 10004;     // coins in the tip box, in percent
constexpr int TipBoxCash = 10005;     // cash in the tip box
constexpr int DutchCapacity = 10006;  // minutes that the cold brew keeps
constexpr int DutchCash = 10007;      // least cash of the cold brew for every `Param2` minutes; `Param1` is the most
constexpr int Manager = 10008;        // desks in each cafe
}  // namespace MasteryId
