/*
 * Opens the store with the catalogue, buys from it and confirms to it, and decides whether a
 * purchase belongs to the present player. Opening fetches the products, and until then every
 * purchase is refused. Each purchase takes a hash of its payer along, which IsOfAnotherPlayer
 * later compares with the payers known here. Granting is left to the caller, which must call
 * Confirm only afterwards.
 */
#include "game/app/services/iap_manager.h"

#include "services/digest.h"

#include "game/app/services/attribution_manager.h"
#include "game/data/data_container.h"
#include "game/foundation/crash_log.h"
#include "game/foundation/hashed_preferences.h"
#include "game/server/backend_manager.h"
#include "game/server/user_manager.h"

namespace {
// The last player who paid on this device. It is stored with the tables, and so passes to a guest's heir, too.
constexpr auto PayerKey = "PAYER";

// Rows without a SKU are left out, and a SKU named by several rows is listed once.
std::vector<std::string> Catalogue() {
  std::vector<std::string> skus;
  auto add = [&](const std::string& sku) {
    if (!sku.empty() && std::ranges::find(skus, sku) == skus.end()) skus.push_back(sku);
  };
  for (auto& [index, row] : DataContainer::Instance()->ShopDict) add(row.GetSKU());
  for (auto& [index, row] : DataContainer::Instance()->ShopPromotionDict) add(row.GetSKU());
  return skus;
}
}  // namespace

// Once fetched, it answers true without asking the store or raising the fetch event again. After a
// failure the flag is still false, so another call tries anew.
Answer<bool> IAPManager::InitializePurchasing() { return IsFetched ? Given(true) : Begin(OpenStore()); }

Task<bool> IAPManager::OpenStore() {
  if (!Device::IsOnline()) {
    Log::Warning("Initialize FAIL. Network not connected!");
    co_return false;
  }
  try {
    _products = co_await Store::Open(Catalogue());
  } catch (const std::exception& error) {
    Log::Error("OnInitializeFailed InitializationFailureReason: {}", error.what());
    co_return false;
  }
  UpdateIAPStoreInfos();
  co_return true;
}

void IAPManager::UpdateIAPStoreInfos() {
  // Raised before the flag is set, so that whoever sees IsFetched finds the products already
  // handed on.
  OnIAPProductsFetchedEvent.Raise(_products);
  IsFetched = true;
}

// A platform's account stays the same payer, whichever account the server gives it. Each guest is a new payer.
std::string IAPManager::Payer() {
  auto user = UserManager::Instance();
  return HashString(user->IsGuest() ? GameServer::UserRow() : user->Person());
}

// Purchases made by guests in older versions name no payer.
bool IAPManager::IsOfAnotherPlayer(const StorePurchase& purchase) const {
  auto hasPaid = [&](const std::string& account) { return purchase.Payer == HashString(account); };
  // One match is enough to make the purchase this player's: the present payer, the last payer on
  // this device, the present server row or a given-up account. A guest who signs in and keeps the
  // row gets a new Payer(), for example, yet a purchase under the hash of that row still matches.
  return !purchase.Payer.empty() && purchase.Payer != Payer() &&
         purchase.Payer != HashedPreferences::GetString(PayerKey) && !hasPaid(GameServer::UserRow()) &&
         std::ranges::none_of(GivenUpAccounts, hasPaid);
}

// Null if the store does not offer it. The pointer leads into _products and is good only until
// that list is replaced.
const engine::StoreProduct* IAPManager::Find(const std::string& productId) const {
  auto product = std::ranges::find(_products, productId, &engine::StoreProduct::Id);
  return product == _products.end() ? nullptr : &*product;
}

Answer<std::optional<StorePurchase>> IAPManager::Purchase(std::string productId) {
  return Begin(Buy(std::move(productId)));
}

Task<std::optional<StorePurchase>> IAPManager::Buy(std::string productId) {
  std::string refusal;
  // The first obstacle ends the chain, so the server is asked only when the store is open and the
  // device is online.
  if (!IsFetched)
    refusal = "Not initialized!";
  else if (!Device::IsOnline())
    refusal = "Network not connected!";
  else if (!co_await BackendManager::Instance()->CheckServer())
    refusal = "Backend validation failed!";
  else if (!Find(productId))
    refusal = "Not purchasing product, either is not found or is not available for purchase!";
  // No value means that the store was never asked. A payment that failed there comes back as a
  // purchase with its Error filled, and callers must tell the two apart.
  if (!refusal.empty()) {
    Log::Warning("Purchase FAIL. {}", refusal);
    co_return std::nullopt;
  }
  OnStartIAPProcessEvent.Raise(*Find(productId));
  Log::Info("Purchasing product asynchronously: '{}'", productId);
  // Saved before the store is asked, so that the payer is still known at the next start if the
  // game ends during the payment.
  HashedPreferences::SetString(PayerKey, Payer());
  Preferences::Save();
  auto purchase = co_await Store::Buy(productId, Payer());
  // Comes after failed payments as well, since listeners wait for it to end what the start event
  // began.
  OnEndIAPProcessEvent.Raise();
  if (!purchase.Error.empty())
    Log::Warning("OnPurchaseFailed: FAIL. Product: '{}', PurchaseFailureReason: {}", productId, purchase.Error);
  co_return purchase;
}

void IAPManager::Confirm(const StorePurchase& purchase) {
  Store::Confirm(purchase.TransactionId);
  auto product = Find(purchase.ProductId);
  // The store has its confirmation already; without the product's price and currency only the
  // events are skipped.
  if (!product) return;
  constexpr double dongFactor = 0.001;  // the service counts them in thousands
  // A price of 49000 VND is sent as 49, while 4.99 in another currency stays 4.99.
  double revenue = product->Price * (product->Currency == "VND" ? dongFactor : 1);
  AttributionManager::TrackEvent(AttributionEvent::FIRST_PURCHASE);
  AttributionManager::TrackEvent(
      AttributionEvent::PURCHASE,
      {{"revenue", revenue}, {"currency", product->Currency}, {"transaction_id", purchase.TransactionId}});
}

IAPFailReason IAPManager::FailReasonOf(const StorePurchase& purchase) {
  using enum IAPFailReason;
  // An empty error means success. A text that is not listed becomes UNKNOWN, so it still counts as
  // a failure.
  static const std::map<std::string, IAPFailReason> reasons = {{"", NONE},
                                                               {"PurchasingUnavailable", PURCHASING_UNAVAILABLE},
                                                               {"ExistingPurchasePending", EXISTING_PURCHASE_PENDING},
                                                               {"ProductUnavailable", PRODUCT_UNAVAILABLE},
                                                               {"SignatureInvalid", SIGNATURE_INVALID},
                                                               {"UserCancelled", USER_CANCELLED},
                                                               {"PaymentDeclined", PAYMENT_DECLINED},
                                                               {"DuplicateTransaction", DUPLICATE_TRANSACTION},
                                                               {"DeviceFull", DEVICE_FULL}};
  auto reason = reasons.find(purchase.Error);
  return reason == reasons.end() ? UNKNOWN : reason->second;
}

std::string IAPManager::GetProductOrderId(const StorePurchase& purchase) {
  // With false as the last argument, a broken receipt gives a discarded value instead of an
  // exception, and that is no object.
  auto receipt = Json::parse(purchase.Receipt, nullptr, false);
  // An absent key reads as null here, so a receipt without a product or an order falls through to
  // the text at the end.
  if (receipt.is_object() && receipt["product"] == purchase.ProductId && receipt["order"].is_string())
    return receipt["order"];
  if (purchase.Error.empty())  // one that failed has no order
    CrashLog::LogCrashReportException("Failed to get orderId:" + purchase.ProductId);
  return "OrderIdNotFound";
}

// Payers are compared as text, so both sides must come from here: a digest with "a3f" in it would
// not equal one with "A3F".
std::string IAPManager::HashString(const std::string& input) {
  auto digits = DigestOf(input);
  for (char& digit : digits) digit = static_cast<char>(std::toupper(digit));
  return digits;
}
