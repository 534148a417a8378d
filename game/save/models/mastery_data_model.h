#pragma once

#include "game/save/save_data_model.h"

class MasteryDataModel : public SaveDataModel {
 public:
  SaveDataName TableName() const override { return SaveDataName::MasteryData; }
  void Store(SaveFields& save) override;
};
