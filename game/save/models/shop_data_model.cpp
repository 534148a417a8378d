#include "game/save/models/shop_data_model.h"

void ShopDataModel::Store(SaveFields& save) {}

void ShopDataModel::RemovePromotion(int shopIndex) {
  if (PromotionModelDict.Remove(shopIndex)) Changed();
}
