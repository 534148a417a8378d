#pragma once

#include "game/data/tables/seasonal.h"
#include "game/logic/feature_logic.h"

using DataTable::SeasonalMissionType;

// Seasonal events.
class SeasonalEventLogic : public FeatureLogic {
 public:
  int CurrentEnteredSeasonIndex = 0;
  void AddSeasonalMissionValue(SeasonalMissionType type, int value) {}
  std::vector<int> GetValidCurrentSeasonIndexes() { return {}; }
};
