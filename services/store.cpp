/*
 * Plays the part of a store: it prices products from the content, asks the player on a card, and
 * notes a purchase on disk before returning it. Unconfirmed reads these notes back and Confirm
 * strikes one out by its transaction. Open, Buy and AskReview ask Faults first, so each of them
 * can be made to fail.
 */
#include "services/store.h"

#include "services/card.h"
#include "services/faults.h"
#include "services/server_content.h"

// Titles and prices stand in content/server/store.json. Purchases that are not yet confirmed stay in the player's
// folder and are delivered again.
namespace engine::Store {
namespace {

std::string File() { return Files::Folder() + "/store.json"; }

// A missing file counts as an empty list. Text that is not JSON gives a discarded value instead of
// an exception, and that is no array either. Entries without both strings are dropped, because
// ReadPurchase reads them with at(), which throws.
Json Pending() {
  auto pending = Json::parse(Files::Read(File()).value_or("[]"), nullptr, false);
  auto whole = Json::array();
  if (!pending.is_array()) return whole;
  for (auto& stored : pending)
    if (stored.is_object() && stored["product"].is_string() && stored["transaction"].is_string())
      whole.push_back(stored);
  return whole;
}

// The receipt is built from the note each time, so a repeated delivery has the same order:
// transaction "5-gems" gives "ORDER.5-gems".
StorePurchase ReadPurchase(const Json& stored) {
  Json receipt = {{"product", stored.at("product")}, {"order", "ORDER." + stored.at("transaction").get<std::string>()}};
  return {.ProductId = stored.at("product"),
          .TransactionId = stored.at("transaction"),
          .Receipt = receipt.dump(),
          .Payer = stored.value("payer", "")};
}

Json Catalogue() { return Files::ReadContent("server/store.json").value_or(Json::object()); }

// "x.sale" is the product "x" at a lower price.
StoreProduct MakeProduct(const Json& catalogue, const std::string& id) {
  constexpr std::string_view sale = ".sale";
  bool isSale = id.ends_with(sale);
  // A product without an entry is still sold, at the usual price and with its id as the title.
  auto entry = catalogue.at("products").value(isSale ? id.substr(0, id.size() - sale.size()) : id, Json::object());
  double price = entry.value("price", catalogue.at("usualPrice").get<double>());
  // The percentage is the part still to be paid, and price times percent is already in cents: 4.99
  // at 70 gives 349.3, rounded to 349, and so 3.49.
  if (isSale) price = std::round(price * catalogue.at("salePercent").get<double>()) / 100;
  return {.Id = id,
          .Title = ServerContent::InPlayersLanguage(entry).value("title", id),
          .PriceText = fmt::format("${:.2f}", price),
          .Currency = "USD",
          .Price = price};
}

Task<std::string> AskForStars() {
  co_await Card::Ask("Store", "Do you like this game?", {"Five stars", "Later"});
  co_return "";
}

Task<StorePurchase> AskPlayer(std::string id, std::string payer) {
  auto product = MakeProduct(Catalogue(), id);
  auto question = Localization::Fill(Card::Translated("Buy \"{[NAME]}\" for {[PRICE]}?"),
                                     {{"NAME", product.Title}, {"PRICE", product.PriceText}});
  if (co_await Card::Ask("Store", question, {"Buy", "Cancel"}) != 0)
    co_return StorePurchase{.ProductId = id, .Error = "UserCancelled"};
  // The list is read after the player's answer, so that a purchase confirmed while the card was
  // open does not come back with this write.
  auto pending = Pending();
  // Confirm finds a purchase by this text alone, so it joins the time and the product.
  Json purchase = {{"product", id}, {"transaction", fmt::format("{}-{}", Clock::UtcNow().Ticks, id)}, {"payer", payer}};
  pending.push_back(purchase);
  try {
    Files::Write(File(), pending.dump());
  } catch (const std::exception&) {  // a purchase that cannot be stored is not made
    co_return StorePurchase{.ProductId = id, .Error = "DeviceFull"};
  }
  co_return ReadPurchase(purchase);
}

}  // namespace

Answer<std::vector<StoreProduct>> Open(const std::vector<std::string>& ids) {
  auto disturbance = Faults::Of("Store.Open");
  return Faults::Reply(disturbance, [=] {
    if (disturbance.IsFailing) throw std::runtime_error("the store does not open");
    std::vector<StoreProduct> products;
    auto catalogue = Catalogue();
    for (auto& id : ids) products.push_back(MakeProduct(catalogue, id));
    return products;
  });
}

Answer<StorePurchase> Buy(const std::string& id, const std::string& payer) {
  auto disturbance = Faults::Of("Store.Buy");
  if (!disturbance.IsFailing) return Begin(AskPlayer(id, payer));
  // A fault can name the error that the game receives.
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
  Log::Guard("Store", [&] { Files::Write(File(), left.dump()); });  // otherwise it is delivered again
}

Answer<std::string> AskReview() {
  if (Faults::Of("Store.AskReview").IsFailing) return Given<std::string>("StoreNotFound");
  return Begin(AskForStars());
}

}  // namespace engine::Store
