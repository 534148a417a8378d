#pragma once

#include "game/save/save_data_model.h"

class ShowcaseDataModel : public SaveDataModel {
 public:
  SaveDataName TableName() const override { return SaveDataName::ShowcaseData; }
  void Store(SaveFields& save) override;
};
