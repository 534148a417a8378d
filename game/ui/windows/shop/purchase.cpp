/*
 * Takes a purchase from the tap to its result. For a price in the game's own currencies it asks
 * the player first, or tells what is lacking; after that, GameLogic::Shop().BuyProduct does the
 * buying. Declining and lacking both end as Failed, so callers need not tell them apart.
 */
#include "game/ui/windows/shop/purchase.h"

#include "game/data/data_container.h"
#include "game/logic/game_logic.h"
#include "game/ui/context_control.h"
#include "game/ui/windows/roastery/roast_home_window_context.h"
#include "texts/Shop.h"
#include "texts/UI.h"

namespace {

Answer<bool> AskToPay(const std::string& name, const Item& price) {
  return ContextControl::OpenConfirmPopup(
      {.Title = ScriptLocalization::Shop_Button::Purchase(),
       .Text = Localization::Fill(ScriptLocalization::Shop_Confirm_Message::Purchase(),
                                  {{LocalizeParams::Value, price.ToWithIconString()}, {LocalizeParams::Item, name}}),
       .Cancel = ScriptLocalization::UI::Cancel()});
}

// Bean points are earned by packing beans, so the player is offered to go there.
Task<> TellWhatLacks(Item price) {
  namespace Texts = ScriptLocalization::UI_Roastery_Shop_NotenoughToken;
  if (price.ItemType != ItemType::BeanPackPoint) {
    ContextControl::OpenNotEnoughPopup(price);
    co_return;
  }
  bool isGoing = co_await ContextControl::OpenConfirmPopup(
      {.Title = Texts::Title(), .Text = Texts::Description(), .Cancel = ScriptLocalization::UI::Cancel()});
  if (isGoing) RoastHomeWindowContext::MoveToPackaging();
}

Task<BuyProductResult> AskAndBuy(int shopIndex, BuyOptions options, std::string name) {
  auto& product = DataContainer::Instance()->ShopDict.at(shopIndex);
  auto isSoldOut = [=] { return GameLogic::Shop().GetIsSoldOut(shopIndex); };
  // A price in the options wins over the one in the table; the visiting manager is sold that way.
  auto price = options.Price ? options.Price : product.PriceItem;
  // Products with an SKU, without a price or already sold out skip the questions, and BuyProduct
  // decides the result.
  if (price && !product.HasSKU() && !isSoldOut()) {
    if (name.empty()) name = product.GetName();
    if (Item::HasEnough(*price) && !co_await AskToPay(name, *price)) co_return BuyProductResult::Failed;
    // Looked up again, not remembered from the line above: the balance or the stock may have
    // changed while the question was open.
    if (!Item::HasEnough(*price) && !isSoldOut()) {
      co_await TellWhatLacks(*price);
      co_return BuyProductResult::Failed;
    }
  }
  co_return co_await GameLogic::Shop().BuyProduct(shopIndex, std::move(options));
}

}  // namespace

Answer<BuyProductResult> Purchase(int shopIndex, BuyOptions options, std::string name) {
  return Begin(AskAndBuy(shopIndex, std::move(options), std::move(name)));
}
