#pragma once

#include "game/save/models/count_down_time_model.h"
#include "game/save/save_data_model.h"

// A product that is cheaper until the countdown ends.
class PromotionModel : public CountDownTimeModel {
 public:
  int ShopIndex = 0;  // also its first parameter
};

class ShopDataModel : public SaveDataModel {
 public:
  Records<PromotionModel> PromotionModelDict{this, &PromotionModel::ShopIndex};

  SaveDataName TableName() const override { return SaveDataName::ShopData; }
  void Store(SaveFields& save) override;
  void RemovePromotion(int shopIndex);
};
