#pragma once

#include "game/save/save_data_model.h"

class CafeDataModel : public SaveDataModel {
 public:
  SaveDataName TableName() const override { return SaveDataName::CafeData; }
  void Store(SaveFields& save) override;
};
