#pragma once

#include "game/save/save_data_model.h"

class ResourceDataModel : public SaveDataModel {
 public:
  SaveDataName TableName() const override { return SaveDataName::ResourceData; }
  void Store(SaveFields& save) override;
};
