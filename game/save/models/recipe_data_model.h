#pragma once

#include "game/save/save_data_model.h"

class RecipeDataModel : public SaveDataModel {
 public:
  SaveDataName TableName() const override { return SaveDataName::RecipeData; }
  void Store(SaveFields& save) override;
};
