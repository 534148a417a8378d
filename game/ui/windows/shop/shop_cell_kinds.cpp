/*
 * Adapts the common shop cell to four kinds of product that are shown or paid for differently: a
 * daily gift, income tickets, skins and the special package of a pass. Each Refresh runs the base
 * refresh first and then sets its own values on top, so that order must stay. A tap leads to the
 * base Buy, to a coroutine that takes an ad or a held ticket as payment, or straight to the pass
 * logic. Counts, prices and stock are read from the save data and game logic on each call, not
 * cached in the cell.
 */
#include "game/ui/windows/shop/shop_cell_kinds.h"

#include "game/app/assets/pictures.h"
#include "game/app/services/ad_manager.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/foundation/date_time_util.h"
#include "game/foundation/utilities.h"
#include "game/logic/floor/sales.h"
#include "game/logic/game_logic.h"
#include "game/logic/item_grants.h"
#include "game/logic/pass_logic.h"
#include "game/logic/time_manager.h"
#include "game/progression/skill_manager.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/time_texts.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/shop/purchase.h"
#include "game/ui/windows/shop/shop_detail_window_context.h"
#include "texts/Shop.h"
#include "texts/UI.h"
#include "texts/Utilities.h"

FIELDS(DailyGiftShopCellContext, AdButton, IsAdButton, OnRefreshProductTrigger)
FIELDS(TicketShopCellContext, Amount, AmountColor)
FIELDS(SkinShopCellContext)
FIELDS(CafePassSpecialRewardShopCellContext, RemainTime, HasRemainTime, IsGrantable)

// ---- the daily gift

void DailyGiftShopCellContext::Initialize() {
  // The ad button leads back to OnClick, so that the cell and its button share the _claiming
  // guard.
  AdButton.Set(Make<AdButtonContext>(ScriptTerms::Shop_Button::Get, WindowName::Shop, [this] { OnClick(); }));
  Listen(TimeManager::Instance()->OnDailyReset, &DailyGiftShopCellContext::Refresh);
  Refresh();
}

void DailyGiftShopCellContext::Dispose() {
  DisposePart(AdButton);
  ShopCellContext::Dispose();
}

int DailyGiftShopCellContext::ClaimsToday() const { return Saved::Shop()->GetPurchaseCount(ShopData->Index); }

// The purchase count picks the present: with a limit of 5, two claims give the key "Reward_3", and
// five give an empty list, which means that nothing is left.
std::vector<Item> DailyGiftShopCellContext::NextPresent() const {
  if (ClaimsToday() >= ShopData->BuyLimit) return {};
  return DataContainer::Instance()->GetShopDailyGiftRewards(fmt::format("Reward_{}", ClaimsToday() + 1));
}

void DailyGiftShopCellContext::Refresh() {
  ShopCellContext::Refresh();
  auto present = NextPresent();
  IsSoldOut.Set(present.empty());
  IsAdButton.Set(ClaimsToday() > 0);
  // AddRewards appends to both the description and the rewards, so both are emptied first.
  // Otherwise each refresh would add the same presents again.
  Description.Set("");
  DisposeAll(Rewards);
  AddRewards(present);
}

void DailyGiftShopCellContext::OnClick() {
  if (_claiming) return;
  _claiming = StartRoutine(Claim());
  Tell(Deed::TakeFreePresent);
}

// The present is chosen before the ad, so the player gets the one that was on show at the tap,
// even if the day changes during the wait.
Task<> DailyGiftShopCellContext::Claim() {
  auto present = NextPresent();
  if (present.empty()) co_return;
  int claims = ClaimsToday();
  bool isClaimed = claims == 0 || co_await AdManager::Instance()->ShowRewardAd(AdEntryPoint::Shop);

  // The limits are renewed before the count is compared. If 3 claims were made before the ad and
  // the count is now 0, the day has changed: the present is granted without a purchase, and the
  // new day's free one stays unclaimed. With 0 claims at the tap this can't apply, and the normal
  // purchase runs.
  Saved::Shop()->RenewPurchaseLimits();
  bool isNewDay = ClaimsToday() < claims;  // since the tap; it keeps its own presents
  if (isClaimed && isNewDay)
    GrantItems(present, ItemChangeReason::Shop);
  else if (isClaimed)
    isClaimed = co_await Purchase(ShopData->Index, {.Rewards = present}) == BuyProductResult::Success;
  // Also needed after a failed claim, since the renewal above may have changed the count.
  RefreshWithShop();
  if (!isClaimed) co_return;
  ShowPurchased(present);
  OnRefreshProductTrigger.Raise();
}

// ---- tickets

bool TicketShopCellContext::IsIncomeTicket() const {
  return IsForCoins() || ShopData->SubCategory == DataTable::ShopSubCategory::MouseCoin;
}

// Tickets are counted by their length in hours: a 2-hour ticket does not count for a 4-hour
// product.
bool TicketShopCellContext::HasTicket() const {
  return Item::GetRetainedAmount(IsForCoins() ? ItemType::CoinTicket : ItemType::MouseCoinTicket, Hours()) > 0;
}

// The skill value is a multiplier, and fractions are dropped in the player's favour: 25 at a
// factor of 0.9 is 22.5, so the price is 22.
Item TicketShopCellContext::TicketPrice() const {
  auto skill = IsForCoins() ? SkillType::ReduceCoinTicketPrice : SkillType::ReduceMouseCoinTicketPrice;
  double factor = SkillManager::Instance()->GetOverallSkillValue(skill);
  return {ShopData->PriceType, std::trunc(ShopData->PriceAmount * factor)};
}

void TicketShopCellContext::Refresh() {
  ShopCellContext::Refresh();
  if (!IsIncomeTicket()) return;
  auto income = Sales::PerSecond(IsForCoins() ? ItemType::Coin : ItemType::MouseCoin);
  // An income of 10 per second and a 2-hour ticket give 10 * 2 * 3600 = 72000.
  Amount.Set((income * (Hours() * DateTimeUtil::Constant::SecondsPerHour)).ToString());
  AmountColor.Set(Utilities::ColorFromHex(IsForCoins() ? "#D9AA06" : "#D4611B"));
  Price.Set(HasTicket() ? ScriptLocalization::UI_Shortcut_Button::Use() : TicketPrice().ToWithIconString());
}

// The stock is checked again at the tap, not taken from the label. Buy gets the reduced price
// explicitly, the same one that Refresh displays.
void TicketShopCellContext::OnClick() {
  if (!IsIncomeTicket())
    Buy();
  else if (HasTicket())
    StartRoutine("Use", UseTicket());
  else
    Buy({.Price = TicketPrice()});
}

Task<> TicketShopCellContext::UseTicket() {
  auto name = ShopData->GetName();
  bool isConfirmed = co_await ContextControl::OpenConfirmPopup(
      {.Title = name,
       .Text = Localization::Fill(ScriptLocalization::Shop_Confirm_Message::Use(), {{LocalizeParams::Item, name}}),
       .Cancel = ScriptLocalization::UI::Cancel()});
  if (!isConfirmed) co_return;
  auto resources = Saved::Resources();
  if (IsForCoins())
    resources->UseCoinTicket(Hours(), 1, ItemChangeReason::Shop, "");
  else
    resources->UseMouseCoinTicket(Hours(), 1, ItemChangeReason::Shop, "");
  // The last ticket may be gone now, in which case the label turns from "use" back to the price.
  Refresh();
}

// ---- skins

void SkinShopCellContext::Refresh() {
  // The limit follows from the copies owned, not from purchases. With 6 cafes the most is 5, so a
  // player with 2 copies sees 3 left of 5. A skin without an entry in the save data counts as 0
  // copies.
  ShopCellContext::Refresh();
  int skin = ShopData->RewardItems.at(0).Id;
  auto count = Saved::Resources()->SkinDict.Find(skin);
  int owned = count ? *count : 0;
  int most = static_cast<int>(DataContainer::Instance()->CafeDict.size()) - 1;
  ProductSprite.Set(ObjectFactory::GetSkinSprite(skin));
  IsSoldOut.Set(owned >= most);
  SetLimit(DataTable::ShopResetType::None, most - owned, most);
}

void SkinShopCellContext::OnClick() {
  // Copies may have been gained since the cell was last drawn, so the limit is worked out again
  // before buying.
  Refresh();
  if (!IsSoldOut.Get()) Buy();
}

// ---- the special package of a pass

void CafePassSpecialRewardShopCellContext::Refresh() {
  ShopCellContext::Refresh();
  RefreshExtraValues();
}

void CafePassSpecialRewardShopCellContext::RefreshExtraValues() {
  IsActive.Set(!GameLogic::Shop().IsPurchased(ShopData->Index));
  RefreshRemainTime();
}

void CafePassSpecialRewardShopCellContext::RefreshRemainTime() {
  auto left = GameLogic::Pass().GetRemainCafePassSpecialRewardTime(_cafeIndex);
  RemainTime.Set(fmt::format("{} {}", TwoUnitsOf(left), ScriptLocalization::Utilities::Remain()));
  HasRemainTime.Set(DateTimeUtil::WholeSeconds(left) > 0);
  IsGrantable.Set(GameLogic::Pass().HasEarnedSpecialPackage(_cafeIndex));
}

// An earned package is handed out whatever time remains. One that is not earned does nothing while
// the time runs, and after that the tap closes the current window and opens the product's details,
// where it can be bought.
void CafePassSpecialRewardShopCellContext::OnClick() {
  RefreshExtraValues();
  if (!IsActive.Get()) return;
  if (!IsGrantable.Get()) {
    if (HasRemainTime.Get()) return;
    UINavigation::Pop();
    ShopDetailWindowContext::Open(ShopData->Index);
    return;
  }
  auto items = GameLogic::Pass().TakeSpecialPackage(_cafeIndex);
  // The values are read again before OnClaimed, so its listeners find the state after the package
  // was taken.
  RefreshExtraValues();
  ShowPurchased(items);
  OnClaimed.Raise();
}
