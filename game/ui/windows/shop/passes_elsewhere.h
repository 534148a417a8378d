#pragma once

#include "game/data/tables/product_id.h"
#include "game/data/tables/shop.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"

// The passes of other cafes are for sale, but never promoted.
inline bool IsPassOfElsewhere(const DataTable::Shop& product) {
  int here = ProductId::GetCafePassPackageShopIndex(GameLogic::Cafe().CurrentCafeIndex());
  return product.SubCategory == DataTable::ShopSubCategory::Pass && product.Index / 100 != here / 100;
}
