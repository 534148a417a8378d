#include "game/save/models/seasonal_event_data_model.h"

#include "game/logic/time_manager.h"

void SeasonalEventDataModel::Store(SaveFields& save) { save("s_e_mdl", SeasonalEventModelDict); }

void SeasonalEventDataModel::CalculateOnInitialize() {
  Listen(TimeManager::Instance()->OnDailyReset, [this] {
    for (auto& season : SeasonalEventModelDict) season.OnDailyReset();
  });
}

void SeasonalEventDataModel::AddSeasonalEventModel(int seasonIndex) {
  if (SeasonalEventModelDict.Has(seasonIndex)) return;
  SeasonalEventModelDict.Add(std::make_shared<DiceGameEventModel>(seasonIndex));
  Changed();
  OnSeasonAdded.Raise(seasonIndex);
}

void SeasonalEventDataModel::AddSeasonalTicket(int seasonIndex, int amount) {
  AddSeasonalEventModel(seasonIndex);
  SeasonalEventModelDict.Find(seasonIndex)->AddSeasonalTicket(amount);
}
