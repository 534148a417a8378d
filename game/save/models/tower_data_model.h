#pragma once

#include "game/save/models/tower_model.h"
#include "game/save/save_data_model.h"

class TowerDataModel : public SaveDataModel {
 public:
  Records<TowerModel> TowerModelDict{this, &TowerModel::Seat};

  SaveDataName TableName() const override { return SaveDataName::TowerData; }
  void Store(SaveFields& save) override;
};
