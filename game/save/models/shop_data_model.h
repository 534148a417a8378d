#pragma once

#include "game/save/save_data_model.h"

class ShopDataModel : public SaveDataModel {
 public:
  SaveDataName TableName() const override { return SaveDataName::ShopData; }
  void Store(SaveFields& save) override;
};
