/*
 * Turns one row of the shop table into a cell and carries out its purchase. Refresh writes the
 * look, price, limit, times and contents from the row, the shop logic and the save; derived cells
 * can override it and write over parts of the result. A tap leads to the details, to a shop tab or
 * straight to Buy, which waits for Purchase in a coroutine and hands the result to
 * HandleBuyProductResult. That redraws the cell and the shop window, and shows the items after a
 * success.
 */
#include "game/ui/windows/shop/shop_cell_context.h"

#include "game/app/assets/pictures.h"
#include "game/data/data_container.h"
#include "game/foundation/date_time_util.h"
#include "game/foundation/localize_extensions.h"
#include "game/foundation/server_clock.h"
#include "game/foundation/utilities.h"
#include "game/logic/game_logic.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/time_texts.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/shop/purchase.h"
#include "game/ui/windows/shop/shop_detail_window_context.h"
#include "game/ui/windows/shop/shop_storage_window_context.h"
#include "game/ui/windows/shop/shop_window_context.h"
#include "game/ui/windows/system/receive_item_window_context.h"
#include "texts/Shop.h"
#include "texts/UI.h"

FIELDS(ShopCellContext, ProductIndex, IsActive, IsFreeToday, CellPrefabName, Name, Description, ProductSprite,
       IsManager, ProductBackgroundColor, ProductTitleColor, ProductDescriptionColor, Rewards,
       IsRetainedAmountDisplayed, RetainedAmountText, HasPromotionLabel, PromotionLabelColor, PromotionLabelName, Price,
       BeforeDiscountedPrice, DiscountedPercentage, IsDiscounted, IsSoldOut, IsLimitCountTextActive, LimitCountText,
       RefillTime, SaleEndTime, OnClick, GetRewards)

using DataTable::ShopLayoutStyle;
using DataTable::ShopPromotionLabel;
using DataTable::ShopResetType;

namespace {

constexpr auto CountdownIcon = "<sprite=\"Clock\" index=0 color=#B94242>";

// An empty color in the table means the default given by the caller.
Rgba ColorOr(const std::string& hex, const std::string& otherwise) {
  return Utilities::ColorFromHex(hex.empty() ? otherwise : hex);
}

Rgba ColorOf(ShopPromotionLabel label) {
  switch (label) {
    case ShopPromotionLabel::Best:
      return Utilities::ColorFromHex("#fd5468");
    case ShopPromotionLabel::Limited:
      return Utilities::ColorFromHex("#ffa837");
    case ShopPromotionLabel::New:
      return Utilities::ColorFromHex("#88c057");
    default:
      // Also reached for None, but then HasPromotionLabel is false.
      return {1, 0, 0, 1};
  }
}

}  // namespace

void ShopCellContext::Dispose() {
  DisposeAll(Rewards);
  WindowContext::Dispose();
}

void ShopCellContext::SetProductData(const DataTable::Shop& product) {
  // Only the address is kept, so the row must outlive the cell. It also has to be set before
  // Refresh, which reads everything through it.
  ShopData = &product;
  Refresh();
}

// ---- what it shows

void ShopCellContext::Refresh() {
  ProductIndex.Set(ShopData->Index);
  IsActive.Set(ShopData->GetIsSale());
  // Decided on each redraw and read by OnClick: big layouts and products with permanent benefits
  // open a detail window before anything is bought.
  _hasInfoDepth = ShopData->LayoutStyle == ShopLayoutStyle::Vertical ||
                  ShopData->LayoutStyle == ShopLayoutStyle::HorizontalBig || !ShopData->ShopCoreRewards.empty();
  Name.Set(ShopData->GetName());
  RefreshLook();
  RefreshPrice();
  // Has to come before RefreshTimes, because the refill time is shown only when IsSoldOut is set.
  RefreshLimit();
  RefreshTimes();
  RefreshContents();
}

void ShopCellContext::RefreshLook() {
  // The first reward stands for the whole product in the amount held and in the picture. It is
  // null for products without item rewards, which then count as 0 held.
  auto first = ShopData->RewardItems.empty() ? nullptr : &ShopData->RewardItems[0];
  int held = first ? Item::GetRetainedAmount(first->ItemType, first->Id) : 0;
  IsRetainedAmountDisplayed.Set(held > 0 && ShopData->IsRetainedAmountDisplayable());
  RetainedAmountText.Set(IsRetainedAmountDisplayed.Get() ? std::to_string(held) : "");

  // A card made for the product wins over the picture of its first reward. With neither, the
  // sprite is set to the empty card.
  auto card = ObjectFactory::GetShopPackageCardSprite(ShopData->Index);
  bool showsReward = !card && first;
  IsManager.Set(showsReward && first->ItemType == ItemType::Manager);
  ProductSprite.Set(showsReward ? ObjectFactory::GetItemTypeSprite(first->ItemType, first->Id) : card);

  CellPrefabName.Set(ShopData->CellPrefabName);
  ProductBackgroundColor.Set(ColorOr(ShopData->BackgroundColor, "#ffffff"));
  ProductTitleColor.Set(ColorOr(ShopData->TitleTextColor, "#000000"));
  ProductDescriptionColor.Set(ColorOr(ShopData->DescriptionTextColor, "#000000"));
  HasPromotionLabel.Set(ShopData->PromotionLabel != ShopPromotionLabel::None);
  PromotionLabelColor.Set(ColorOf(ShopData->PromotionLabel));
  PromotionLabelName.Set(EnumName(ShopData->PromotionLabel));
}

void ShopCellContext::RefreshPrice() {
  auto& shop = GameLogic::Shop();
  auto discount = shop.GetDiscount(ShopData->Index);
  if (discount && discount->BeforeDiscountedProductIndex == 0) discount = nullptr;  // on offer, but at the usual price
  // From here on a null discount means the usual price, and the old price and the percentage are
  // cleared along with the flag.
  IsDiscounted.Set(discount != nullptr);
  BeforeDiscountedPrice.Set(discount ? shop.GetUsualPrice(discount->BeforeDiscountedProductIndex) : "");
  DiscountedPercentage.Set(discount ? fmt::format("{}%", discount->DiscountedPercentage) : "");
  Price.Set(shop.GetLocalizedPrice(ShopData->Index));
}

void ShopCellContext::RefreshLimit() {
  int bought = GameLogic::Shop().GetPurchaseCount(ShopData->Index);
  IsSoldOut.Set(GameLogic::Shop().GetIsSoldOut(ShopData->Index));
  SetLimit(ShopData->ResetType, ShopData->BuyLimit - bought, ShopData->BuyLimit);
}

// A limit of 0 means unlimited and hides the text. With a limit of 3 and 1 bought, left is 2 and
// the text ends in "2 / 3"; buying more than the limit still shows 0. Limits that never reset are
// worded as per account.
void ShopCellContext::SetLimit(ShopResetType period, int left, int limit) {
  auto word =
      Localization::Text("Shop/Title/ResetType/" + (period == ShopResetType::None ? "Account" : EnumName(period)));
  LimitCountText.Set(limit == 0 ? "" : fmt::format("{} {} / {}", word, std::max(left, 0), limit));
  IsLimitCountTextActive.Set(limit != 0);
}

// Empty for products that do not refill with time, which is different from a refill that is due
// now.
std::optional<TimeSpan> ShopCellContext::TimeUntilRefill(const DataTable::Shop& product) {
  auto now = ServerClock::DateTimeLocalNow();
  switch (product.ResetType) {
    case ShopResetType::Daily:
      return DateTimeUtil::GetRemainingTimeUntilTomorrow(now);
    case ShopResetType::Weekly:
      return DateTimeUtil::GetRemainingTimeUntilThisNextWeek(now);
    case ShopResetType::Monthly:
      return DateTimeUtil::GetRemainingTimeUntilNextMonth(now);
    // This period runs from the player's own purchase, not from the calendar, so there is nothing
    // to count before a purchase whose storage has been received.
    case ShopResetType::AfterMonth: {
      auto purchase = Saved::Shop()->PurchaseModelDict.Find(product.Index);
      if (!purchase || !purchase->IsStorageReceived()) return {};
      return std::chrono::seconds(purchase->GetStorageGrantAfterMonthRemainSecond());
    }
    default:
      return {};
  }
}

void ShopCellContext::RefreshTimes() {
  RefreshRefillTime();
  RefreshSaleEndTime();
}

void ShopCellContext::RefreshRefillTime() {
  // Products still in stock, and those without a refill, both become zero here, and zero clears
  // the text.
  auto left = IsSoldOut.Get() ? TimeUntilRefill(*ShopData).value_or(TimeSpan()) : TimeSpan();
  auto title = ScriptLocalization::Shop_Title::UntilRefill();
  RefillTime.Set(left > TimeSpan() ? fmt::format("{} {} {}", CountdownIcon, title, TwoUnitsOf(left)) : "");
}

void ShopCellContext::RefreshSaleEndTime() {
  auto& shop = GameLogic::Shop();
  // An end date alone is not enough: the countdown appears only while the sale is running.
  bool isEnding = shop.ShopProductHasSellByDate(ShopData->Index) && shop.IsSellingNowByDate(ShopData->Index);
  auto left = TwoUnitsOf(shop.GetRemainSellByDate(ShopData->Index));
  auto title = ScriptLocalization::Shop_Title::UntilSaleEnd();
  SaleEndTime.Set(isEnding ? fmt::format("{} {} {}", CountdownIcon, title, left) : "");
}

namespace {
// The size of a permanent benefit. It is in the table, except for a few that have a setting.
double AmountOfCoreReward(int index) {
  constexpr int photoCoins = 1002, hoursOfCheese = 1003, gemsOfADay = 2001;
  auto& config = DataContainer::Instance()->Config;
  switch (index) {
    case photoCoins:
      return config.CameraPackMultiplier;
    case hoursOfCheese:
      // Dividing by a floating-point number keeps part hours: 5400 seconds become 1.5.
      return config.PaidCheeseTowerMaxSecond / 3600.0;
    case gemsOfADay:
      return config.DailyGemCountForProduct;
    default:
      // Other indices must have a row in the table.
      return DataContainer::Instance()->ShopCoreRewardDict.at(index).Param;
  }
}
}  // namespace

std::string ShopCellContext::DescribeCoreReward(int coreRewardIndex) {
  // The g format drops trailing zeros, so 2.0 reads "2" and 1.5 stays "1.5" before the decimal
  // sign is adapted to the language.
  return WithValue(Localization::Text(fmt::format("Shop/CoreReward/{}", coreRewardIndex)),
                   LocalizeExtensions::WithDecimalSign(fmt::format("{:g}", AmountOfCoreReward(coreRewardIndex))));
}

void ShopCellContext::RefreshContents() {
  std::string text;
  // The promotion text is optional; products without the term start with an empty description.
  if (auto term = fmt::format("Shop/Product/{}/PromotionText", ShopData->Index); Localization::Find(term))
    text = fmt::format("<size=110%><b>{}</b><size=30%>\n\n</size>", Localization::Text(term));

  // Refresh runs many times on the same cell, and without this the rewards would pile up.
  DisposeAll(Rewards);
  for (int index : ShopData->ShopCoreRewards) {
    text += DescribeCoreReward(index) + "\n";
    // Each benefit gets its line of text, but a cell only if it has an icon.
    if (ObjectFactory::HasShopCoreRewardIconSprite(index)) Rewards.Add(Make<ShopCoreItemCellContext>(index));
  }
  // Stored before AddRewards, which reads the description back and continues it.
  Description.Set(text);
  AddRewards(ShopData->RewardItems);
}

// Appends to both the description and the rewards and clears neither, so a caller who wants a
// fresh list has to empty them first.
void ShopCellContext::AddRewards(const std::vector<Item>& items) {
  auto text = Description.Get();
  for (auto& item : items) {
    text += item.ToLongString(false) + "\n";
    Rewards.Add(Make<ItemCellContext>(item));
  }
  Description.Set(text);
}

// Refresh does not call this, so the free mark has to be updated separately.
void ShopCellContext::RefreshNotification() { IsFreeToday.Set(GameLogic::Shop().IsFreeToday(ShopData->Index)); }

// This includes products on sale whose cell is hidden, such as a visitor who has not come. Otherwise the tab stays lit.
void ShopCellContext::RemoveNotification() {
  if (ShopData->HasNotification() && (IsActive.Get() || ShopData->GetIsSale())) ShopData->RemoveNotification();
}

// ---- what a tap does

void ShopCellContext::OnClick() {
  // The details come first, so even a recommended product opens them if it has any. Only a cell
  // with neither property buys at once.
  if (_hasInfoDepth)
    ShopDetailWindowContext::Open(ShopData->Index);
  else if (_isRecommendedProduct)
    ShopWindowContext::Open(ShopData->Category);
  else
    Buy();
}

void ShopCellContext::GetRewards() { ContextOf<ShopStorageWindowContext>()->ReceiveProduct(ShopData->Index); }

void ShopCellContext::Buy(BuyOptions options, std::string name) {
  // Further taps are ignored while a purchase is still waiting for the player or the store, so one
  // product is not bought twice by accident.
  if (!_buying) _buying = StartRoutine(AwaitPurchase(std::move(options), std::move(name)));
}

Task<> ShopCellContext::AwaitPurchase(BuyOptions options, std::string name) {
  // The call is virtual, so a derived cell can show its own result, as the visiting manager does.
  HandleBuyProductResult(co_await Purchase(ShopData->Index, std::move(options), std::move(name)));
}

void ShopCellContext::HandleBuyProductResult(BuyProductResult result) {
  // Failed also covers a player who said no, so nothing is redrawn or shown.
  if (result == BuyProductResult::Failed) return;
  RefreshWithShop();
  if (result == BuyProductResult::Success) ShowPurchased(ShopData->RewardItems);
}

void ShopCellContext::RefreshWithShop() {
  Refresh();
  // A purchase can change other cells too, so the whole window follows.
  ContextOf<ShopWindowContext>()->Refresh();
}

void ShopCellContext::ShowPurchased(const std::vector<Item>& items) {
  ReceiveItemWindowContext::Open(ScriptLocalization::UI_ReceiveItem_Title::Purchase(), items);
}
