#pragma once

#include "game/save/save_data_model.h"

class ManagerDataModel : public SaveDataModel {
 public:
  SaveDataName TableName() const override { return SaveDataName::ManagerData; }
  void Store(SaveFields& save) override;
};
