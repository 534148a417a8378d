#pragma once

#include "game/data/tables/row.h"

namespace DataTable {
// A sound plays at most once in an interval, and so does its whole group. `Rest` is the longer interval while nobody
// touches the game, which may be open all day.
struct Sound : Row {
  std::string Name;
  float Volume = 0;
  std::string IntervalGroup;
  float Interval = 0, Rest = 0;  // seconds
  int Takes = 1;                 // variants, played in turn: CoinGet, CoinGet_1, CoinGet_2

  std::string GetKey() { return Name; }
};
}  // namespace DataTable
