#pragma once

#include "game/save/save_data_model.h"

class SeasonalEventDataModel : public SaveDataModel {
 public:
  SaveDataName TableName() const override { return SaveDataName::SeasonalEventData; }
  void Store(SaveFields& save) override;
};
