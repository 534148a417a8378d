#pragma once

#include "game/save/save_data_model.h"

class TimeDataModel : public SaveDataModel {
 public:
  SaveDataName TableName() const override { return SaveDataName::TimeData; }
  void Store(SaveFields& save) override;
};
