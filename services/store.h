#pragma once

namespace engine {

struct StoreProduct {
  std::string Id, Title, PriceText, Currency;
  double Price = 0;
};
struct StorePurchase {
  std::string ProductId, TransactionId;
  std::string Receipt;  // JSON, with the "product" and its "order"
  std::string Payer;    // the player's name as given by the game; empty: whoever is playing
  std::string Error;    // such as "UserCancelled", or "DeviceFull" if there is no room to note the purchase
};

// Delivers a purchase only after checking its signature.
namespace Store {
Answer<std::vector<StoreProduct>> Open(const std::vector<std::string>& ids);
Answer<StorePurchase> Buy(const std::string& id, const std::string& payer);
std::vector<StorePurchase> Unconfirmed();
void Confirm(const std::string& transactionId);
Answer<std::string> AskReview();  // empty, or the name of the error
}  // namespace Store

}  // namespace engine
