#pragma once

#include "game/logic/feature_logic.h"
#include "game/data/tables/seasonal.h"

using DataTable::SeasonalMissionType;

// Seasonal events.
class SeasonalEventLogic : public FeatureLogic {
 public:
  int CurrentEnteredSeasonIndex = 0;
  void AddSeasonalMissionValue(SeasonalMissionType type, int value) {}
  std::vector<int> GetValidCurrentSeasonIndexes() { return {}; }
};
