#pragma once

#include "game/save/save_data_model.h"

class MentoringDataModel : public SaveDataModel {
 public:
  SaveDataName TableName() const override { return SaveDataName::MentoringData; }
  void Store(SaveFields& save) override;
};
