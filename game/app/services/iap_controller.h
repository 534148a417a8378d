#pragma once

#include "services/store.h"

#include "game/foundation/singleton.h"

// Purchases with real money. Each is granted exactly once, even if the game ends halfway or the player continues on
// another device: it is confirmed to the store only when the server has the save that contains it.
class IAPController : public Singleton<IAPController> {
 public:
  OrderedMap<std::string, engine::StoreProduct> Products;  // by SKU, with the prices to show

  // Opens the store, and grants purchases that are not in this save yet: from an earlier run, or from an account that
  // the player has given up for this one.
  Answer<bool> InitializePurchasing();

  // Returns true if it is paid, counted and in the shop's storage. `onProductGive` runs at the same moment, before the
  // save is written. Returns false while another purchase is running.
  Answer<bool> Purchase(std::string sku, Action onProductGive = {});

 protected:
  void OnAwake() override;

 private:
  void OnProductsFetched(const std::vector<engine::StoreProduct>& products);
  void OnStartProcess(const engine::StoreProduct& product);
  Task<bool> OpenStore();
  Task<bool> TakeOverPayments();  // false if the server does not answer
  void GrantPending();
  Task<bool> Buy(std::string sku, Action onProductGive);
  void Grant(const StorePurchase& purchase, const Action& onProductGive);
  Task<> ConfirmOnceSaved(StorePurchase purchase);
  void ProductGive(const StorePurchase& purchase, const Action& onProductGive);
  void Report(const std::string& event, const std::string& sku, Json data) const;

  std::optional<Answer<bool>> _purchase;
};
