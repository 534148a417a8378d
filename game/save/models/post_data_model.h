#pragma once

#include "game/save/save_data_model.h"

class PostDataModel : public SaveDataModel {
 public:
  SaveDataName TableName() const override { return SaveDataName::PostData; }
  void Store(SaveFields& save) override;
};
