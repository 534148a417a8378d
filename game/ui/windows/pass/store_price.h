#pragma once

#include "game/app/services/iap_controller.h"
#include "game/data/data_container.h"

// What a product costs in real money; none while the store does not tell.
inline std::optional<std::string> StorePriceOf(int shopIndex) {
  auto row = DataContainer::Instance()->ShopDict.Find(shopIndex);
  auto product = row ? IAPController::Instance()->Products.Find(row->GetSKU()) : nullptr;
  return product ? std::optional(product->PriceText) : std::nullopt;
}
