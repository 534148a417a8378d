#pragma once

#include "services/store.h"

#include "game/foundation/singleton.h"

ENUM(IAPFailReason, NONE, PURCHASING_UNAVAILABLE, EXISTING_PURCHASE_PENDING, PRODUCT_UNAVAILABLE, SIGNATURE_INVALID,
     USER_CANCELLED, PAYMENT_DECLINED, DUPLICATE_TRANSACTION, DEVICE_FULL, UNKNOWN)

// The store's side of a purchase with real money; IAPController has the game's side. The store keeps a purchase, and
// reports it again at each start, until it is confirmed.
class IAPManager : public Singleton<IAPManager> {
 public:
  bool IsFetched = false;
  Event<std::vector<engine::StoreProduct>> OnIAPProductsFetchedEvent;
  Event<engine::StoreProduct> OnStartIAPProcessEvent;  // the store is about to ask the player
  Event<> OnEndIAPProcessEvent;                        // the store has finished, whatever the result

  Answer<bool> InitializePurchasing();  // with the products of the tables Shop and ShopPromotion
  const std::vector<engine::StoreProduct>& GetAllProducts() const { return _products; }
  void UpdateIAPStoreInfos();

  Answer<std::optional<StorePurchase>> Purchase(std::string productId);  // none if it cannot be bought now
  std::vector<StorePurchase> GetPendingPurchases() const { return Store::Unconfirmed(); }
  void Confirm(const StorePurchase& purchase);
  static std::string Payer();  // identifies the payer to the store
  bool IsOfAnotherPlayer(const StorePurchase& purchase) const;
  std::set<std::string> GivenUpAccounts;  // accounts that the player gave up for this one

  static IAPFailReason FailReasonOf(const StorePurchase& purchase);
  static std::string GetProductOrderId(const StorePurchase& purchase);
  static std::string HashString(const std::string& input);  // SHA-256, in upper case

 private:
  Task<bool> OpenStore();
  Task<std::optional<StorePurchase>> Buy(std::string productId);
  const engine::StoreProduct* Find(const std::string& productId) const;

  std::vector<engine::StoreProduct> _products;
};
