#pragma once

#include "game/save/save_data_model.h"

class TowerDataModel : public SaveDataModel {
 public:
  SaveDataName TableName() const override { return SaveDataName::TowerData; }
  void Store(SaveFields& save) override;
};
