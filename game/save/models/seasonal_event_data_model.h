#pragma once

#include "game/save/models/seasonal_event_model.h"
#include "game/save/save_data_model.h"

class ShopDataModel;

// The seasonal events that the player has entered.
class SeasonalEventDataModel : public SaveDataModel {
 public:
  Records<DiceGameEventModel> SeasonalEventModelDict{this, &DiceGameEventModel::EventIndex};
  Event<int> OnSeasonAdded;  // its record is new and has no track yet

  SaveDataName TableName() const override { return SaveDataName::SeasonalEventData; }
  void Store(SaveFields& save) override;
  void CalculateOnInitialize() override;

  void AddSeasonalEventModel(int seasonIndex);
  void AddSeasonalTicket(int seasonIndex, int amount);  // they wait if the season has not been entered yet
  // Takes the permanent passes of a cafe that was given up for this one.
  void TakePassesFrom(const SeasonalEventDataModel& dropped, const ShopDataModel& shopOfDropped);

 private:
  static void NoteTurn(DiceGameEventModel& season);
};
