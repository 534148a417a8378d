#pragma once

#include "game/data/tables/row.h"

namespace DataTable {
// A sound plays at most once in an interval, and so do all of its group.
struct Sound : Row {
  std::string Name;
  float Volume = 0;
  std::string IntervalGroup;
  float Interval = 0;  // seconds

  std::string GetKey() { return Name; }
};
}  // namespace DataTable
