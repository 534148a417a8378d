#include "services/store.h"

#include "services/card.h"
#include "services/faults.h"

// Prices stand in content/server/store.json, under "" that of all other products. What was bought and not yet
// confirmed stays in the player's folder and is delivered again.
namespace engine::Store {
namespace {

std::string File() { return Files::Folder() + "/store.json"; }

Json Pending() { return Json::parse(Files::Read(File()).value_or("[]")); }

StorePurchase ReadPurchase(const Json& stored) {
  return {.ProductId = stored.at("product"), .TransactionId = stored.at("transaction"), .Receipt = stored.dump()};
}

StoreProduct MakeProduct(const std::string& id) {
  Json prices = Json::parse(Files::Read(Files::ContentFolder() + "/server/store.json").value_or("{}"));
  double price = prices.value(id, prices.value("", 0.99));
  return {.Id = id, .Title = id, .PriceText = fmt::format("${:.2f}", price), .Currency = "USD", .Price = price};
}

Task<StorePurchase> AskPlayer(std::string id) {
  auto product = MakeProduct(id);
  if (co_await Card::Ask("Store", fmt::format("Buy {} for {}?", id, product.PriceText), {"Buy", "Cancel"}) != 0)
    co_return StorePurchase{.ProductId = id, .Error = "UserCancelled"};
  auto pending = Pending();
  Json purchase = {{"product", id}, {"transaction", fmt::format("{}-{}", Clock::UtcNow().Ticks, id)}};
  pending.push_back(purchase);
  Files::Write(File(), pending.dump());
  co_return ReadPurchase(purchase);
}

}  // namespace

Answer<std::vector<StoreProduct>> Open(const std::vector<std::string>& ids) {
  auto disturbance = Faults::Of("Store.Open");
  return Faults::Reply(disturbance, [=] {
    if (disturbance.IsFailing) throw std::runtime_error("the store does not open");
    std::vector<StoreProduct> products;
    for (auto& id : ids) products.push_back(MakeProduct(id));
    return products;
  });
}

Answer<StorePurchase> Buy(const std::string& id) {
  auto disturbance = Faults::Of("Store.Buy");
  if (!disturbance.IsFailing) return Begin(AskPlayer(id));
  auto reason = disturbance.Answer.is_string() ? disturbance.Answer.get<std::string>() : "Unknown";
  return Faults::Reply(disturbance, [=] { return StorePurchase{.ProductId = id, .Error = reason}; });
}

std::vector<StorePurchase> Unconfirmed() {
  std::vector<StorePurchase> purchases;
  for (auto& stored : Pending()) purchases.push_back(ReadPurchase(stored));
  return purchases;
}

void Confirm(const std::string& transactionId) {
  auto left = Json::array();
  for (auto& stored : Pending())
    if (stored.at("transaction") != transactionId) left.push_back(stored);
  Files::Write(File(), left.dump());
}

}  // namespace engine::Store
