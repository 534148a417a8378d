#pragma once

#include "services/store.h"

#include "game/foundation/singleton.h"

// Purchases with real money. What was paid for is granted once, whenever the game ends in between and wherever the
// player goes on: the store hears of it only when the server has the save that holds it.
class IAPController : public Singleton<IAPController> {
 public:
  OrderedMap<std::string, engine::StoreProduct> Products;  // by SKU, with the prices to show

  // Opens the store, and grants what was paid and is not in this save yet: in an earlier run, or with an account that
  // the player has given up for this one.
  Answer<bool> InitializePurchasing();

  // True: it is paid, counted and in the shop's storage. `onProductGive` runs in the very step of that, before the save
  // is written. While one purchase runs, another answers false.
  Answer<bool> Purchase(std::string sku, Action onProductGive = {});

 protected:
  void OnAwake() override;

 private:
  void OnProductsFetched(const std::vector<engine::StoreProduct>& products);
  void OnStartProcess(const engine::StoreProduct& product);
  Task<bool> OpenStore();
  Task<bool> TakeOverPayments();  // false: the server does not answer
  void GrantPending();
  Task<bool> Buy(std::string sku, Action onProductGive);
  void Grant(const StorePurchase& purchase, const Action& onProductGive);
  Task<> ConfirmOnceSaved(StorePurchase purchase);
  void ProductGive(const StorePurchase& purchase, const Action& onProductGive);
  void Report(const std::string& event, const std::string& sku, Json data) const;

  std::optional<Answer<bool>> _purchase;
};
