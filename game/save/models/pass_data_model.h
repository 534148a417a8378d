#pragma once

#include "game/save/save_data_model.h"

class PassDataModel : public SaveDataModel {
 public:
  SaveDataName TableName() const override { return SaveDataName::PassData; }
  void Store(SaveFields& save) override;
};
