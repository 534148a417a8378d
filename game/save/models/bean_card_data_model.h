#pragma once

#include "game/save/save_data_model.h"

class BeanCardDataModel : public SaveDataModel {
 public:
  SaveDataName TableName() const override { return SaveDataName::BeanCardData; }
  void Store(SaveFields& save) override;
};
