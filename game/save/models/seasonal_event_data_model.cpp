#include "game/save/models/seasonal_event_data_model.h"

void SeasonalEventDataModel::Store(SaveFields& save) {}

void SeasonalEventDataModel::AddSeasonalTicket(int seasonIndex, int amount) {
  if (auto season = SeasonalEventModelDict.Find(seasonIndex)) season->AddSeasonalTicket(amount);
}
