#pragma once

#include "game/save/save_data_model.h"

class StoryDataModel : public SaveDataModel {
 public:
  SaveDataName TableName() const override { return SaveDataName::StoryData; }
  void Store(SaveFields& save) override;
};
