#pragma once

#include "game/save/save_data_model.h"

class QuestDataModel : public SaveDataModel {
 public:
  SaveDataName TableName() const override { return SaveDataName::QuestData; }
  void Store(SaveFields& save) override;
};
