#pragma once

#include "game/save/save_data_model.h"

class AttendanceDataModel : public SaveDataModel {
 public:
  SaveDataName TableName() const override { return SaveDataName::AttendanceData; }
  void Store(SaveFields& save) override;
};
