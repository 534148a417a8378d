#pragma once

#include "game/data/items/content.h"
#include "game/data/tables/row.h"

namespace DataTable {
// What unlocks a feature: a main story or, without one, the fame of a cafe.
struct ContentUnlock : Row {
  ContentType Type{};
  int UnlockCafeId = 0;
  int UnlockMainStoryIndex = 0;
  int UnlockFame = 0;
  int RoadMapFame = 0;  // as the roadmap of that cafe shows it
  bool IsDisplayInRoadmap = false;

  ContentType GetKey() { return Type; }
};
}  // namespace DataTable
