#pragma once

#include "game/save/save_data_model.h"

class UserDataModel : public SaveDataModel {
 public:
  SaveDataName TableName() const override { return SaveDataName::UserData; }
  void Store(SaveFields& save) override;
};
