#pragma once

#include "game/data/tables/row.h"

namespace DataTable {
// A sound plays at most once in an interval, and so do all of its group. They rest for longer while nobody touches the
// game, which may stand open all day.
struct Sound : Row {
  std::string Name;
  float Volume = 0;
  std::string IntervalGroup;
  float Interval = 0, Rest = 0;  // seconds
  int Takes = 1;                 // recipes, by turns: CoinGet, CoinGet_1, CoinGet_2

  std::string GetKey() { return Name; }
};
}  // namespace DataTable
