#pragma once

#include "game/data/items/item.h"
#include "game/logic/feature_logic.h"

// What the shop sells, its promotions and its storage.
class ShopLogic : public FeatureLogic {
 public:
  void AddPromotion(int shopIndex) {}
  bool IsInPromotion(int shopIndex) { return false; }
  bool IsPurchased(int shopIndex) { return false; }
  bool IsPurchasedAndReceived(int shopIndex) { return false; }
  bool GetIsSoldOut(int shopIndex) { return false; }
  bool GetIsSale(int shopIndex) { return false; }
  bool IsSellingNowByDate(int shopIndex) { return true; }
  bool HasBarista() { return false; }
  void GrantShopProduct(int shopIndex) {}
  std::vector<Item> GetFlattenedRewardItemsOfShopProduct(int shopIndex) { return {}; }
  std::vector<Item> FlattenIfShopProductIncluded(std::vector<Item> items) { return items; }
};
