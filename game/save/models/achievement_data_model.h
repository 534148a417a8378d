#pragma once

#include "game/save/save_data_model.h"

class AchievementDataModel : public SaveDataModel {
 public:
  SaveDataName TableName() const override { return SaveDataName::AchievementData; }
  void Store(SaveFields& save) override;
};
