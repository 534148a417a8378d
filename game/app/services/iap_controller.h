#pragma once

#include "services/store.h"

#include "game/foundation/singleton.h"

// Purchases with real money. What was paid for is granted once, whenever the game ends in between: the store hears of
// it only when the grant is on the disk.
class IAPController : public Singleton<IAPController> {
 public:
  OrderedMap<std::string, StoreProduct> Products;  // by SKU, with the prices to show

  Answer<bool> InitializePurchasing();  // opens the store, and grants what an earlier run left over
  Answer<bool> Purchase(std::string sku);

 private:
  Task<bool> OpenStore();
  Task<bool> Buy(std::string sku);
  Task<> Grant(StorePurchase purchase);
  void ProductGive(const std::string& sku);
  void Report(const std::string& event, const std::string& sku, Json data) const;
};
