/*
 * Shows the manager who is visiting today and runs the two ways the visit can end: hiring for a
 * price, or replacement after an ad. Everything starts from the saved ManagerVisitIndex, where 0
 * hides the cell. Refresh draws the ordinary shop cell first and then writes the visitor over it,
 * while a one-second clock keeps the ad countdown moving as long as the cell is showing. Both
 * endings wait for the player, so the visitor may change in between: hiring keeps the manager from
 * the moment of the tap, and sending away compares the saved index again after each wait.
 */
#include "game/ui/windows/shop/manager_visit_shop_cell_context.h"

#include "game/app/assets/pictures.h"
#include "game/app/services/ad_manager.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/foundation/date_time_util.h"
#include "game/foundation/server_clock.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/time_manager.h"
#include "game/progression/managers/random_pick_manager.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/windows/managers/manager_cell_context.h"
#include "texts/Shop.h"
#include "texts/UI.h"

FIELDS(ManagerVisitShopCellContext, RarityStars, ActiveSkill, PassiveSkill, OnClickActiveSkill, OnClickPassiveSkill,
       OnRefreshProductTrigger, AdButton, IsAdWatchable, IsReGachable, IsRefreshManagerConfirmPopup,
       AdButtonRefreshRemainTime)

namespace {

// Seconds left of the wait since the last ad, never below 0. With an interval of 3600 and an ad
// watched 600 seconds ago, 3000 are left; after 4000 seconds the difference is -400 and the result
// is 0.
int SecondsUntilNextAd() {
  auto watched = Saved::Shop()->ManagerVisitAdWatchedDate;
  if (watched.IsNever()) return 0;
  int interval = DataContainer::Instance()->Config.ManagerVisitAdInterval;
  return std::max(interval - DateTimeUtil::WholeSeconds(ServerClock::TimeSince(watched)), 0);
}

// A manager who has nothing left to learn is replaced. 0: no visitor.
int Visitor() {
  if (!GameLogic::Content().IsContentUnlocked(ContentType::Manager)) return 0;  // there are no desks yet
  // Merely asking for the visitor can therefore change the save, which is why the index is read
  // again for the return value.
  if (Saved::Managers()->CardsMissing(Saved::Shop()->ManagerVisitIndex) == 0)
    Saved::Shop()->CalculateManagerVisitIndex(0);
  return Saved::Shop()->ManagerVisitIndex;
}

}  // namespace

void ManagerVisitShopCellContext::Initialize() {
  AdButton.Set(Make<AdButtonContext>(ScriptTerms::Shop_Button::Refresh, WindowName::Shop, [this] { ClickAdButton(); }));
  // The reset can bring another visitor while the window stays open.
  Listen(TimeManager::Instance()->OnDailyReset, &ManagerVisitShopCellContext::Refresh);
  FollowWindow(WindowName::Shop);
  Refresh();
}

void ManagerVisitShopCellContext::Dispose() {
  DisposeAll(RarityStars);
  DisposePart(AdButton);
  ShopCellContext::Dispose();
}

void ManagerVisitShopCellContext::OnShowing() {
  // The handle is about to be overwritten, so a clock that still runs has to be stopped first, or
  // nothing could stop it later.
  StopRoutine(_clock);
  _clock = EverySecond([this] { RefreshAdButton(); });
}

void ManagerVisitShopCellContext::Refresh() {
  // The base part goes first: it sets IsSoldOut, which RefreshAdButton reads, and it fills the
  // name, price, picture and rewards that ShowVisitor then replaces.
  ShopCellContext::Refresh();
  SetRefreshManagerConfirmPopup(false);
  int visitor = Visitor();
  IsActive.Set(visitor != 0);
  if (visitor == 0) return;
  ShowVisitor(visitor);
  RefreshAdButton();
}

void ManagerVisitShopCellContext::ShowVisitor(int managerIndex) {
  auto& row = DataContainer::Instance()->ManagerDict.at(managerIndex);
  auto color = ObjectFactory::GetRarityColor(row.Rarity);
  // The base Refresh has already put the product's own rewards here, and AddRewards only appends.
  DisposeAll(Rewards);
  AddRewards({{ItemType::Manager, 1, managerIndex}});
  ManagerView::FillStars(RarityStars, row.Rarity);
  Name.Set(ManagerNameOf(managerIndex));
  // This has to follow AddRewards, which adds a line for the item to the description; the flavor
  // text replaces all of it.
  Description.Set(ManagerView::Text(managerIndex, "FlavorText"));
  ProductSprite.Set(ObjectFactory::GetManagerSprite(managerIndex));
  ProductBackgroundColor.Set(color);
  Price.Set(Saved::Shop()->GetManagerVisitPrice().ToWithIconString());
  ActiveSkill.Set(Make<ManagerActiveSkillCellContext>(row.ActiveSkillIndex, managerIndex));
  PassiveSkill.Set(
      Make<ManagerSkillCellContext>(row.FixedPassiveSkillIndex, managerIndex, ManagerSkillKind::FixedPassive));
}

void ManagerVisitShopCellContext::OnClickActiveSkill(SceneObject& icon) {
  ContextControl::OpenTooltip(icon, {ActiveSkill.Get()->Text.Get()});
}

void ManagerVisitShopCellContext::OnClickPassiveSkill(SceneObject& icon) {
  ContextControl::OpenTooltip(icon, {PassiveSkill.Get()->Text.Get()});
}

void ManagerVisitShopCellContext::RefreshAdButton() {
  int left = SecondsUntilNextAd();
  IsReGachable.Set(Saved::Shop()->CanAnotherManagerVisit());
  IsAdWatchable.Set(Saved::Shop()->ManagerVisitAdWatchedDate.IsNever() || (!IsSoldOut.Get() && left == 0));
  AdButtonRefreshRemainTime.Set(DateTimeUtil::ToFormattedTime_hhmmss(left, ":"));
}

// ---- hiring

// Hires the manager named in the question, even if the day ends before the player answers.
void ManagerVisitShopCellContext::OnClick() {
  int shown = Saved::Shop()->ManagerVisitIndex;
  // Visitor() may replace a manager whose cards are complete. The cell then still shows the former
  // one, so the tap only redraws it and buys nothing.
  if (Visitor() != shown) {
    Refresh();
    return;
  }
  if (shown == 0) return;
  Item visitor(ItemType::Manager, 1, shown);
  // The shared pointer keeps the cell alive until the purchase is granted, and the copied item
  // keeps the manager who was shown.
  auto hire = [cell = std::static_pointer_cast<ManagerVisitShopCellContext>(shared_from_this()), visitor] {
    cell->_reveal = RandomPickManager::Instance()->GrantManager({visitor});
  };
  Buy({.Price = Saved::Shop()->GetManagerVisitPrice(), .OnGranted = hire}, ManagerNameOf(shown));
}

// Replaces the usual window of received items with the reveal of the manager. The cell is redrawn
// for any result but Failed; the reveal needs Success.
void ManagerVisitShopCellContext::HandleBuyProductResult(BuyProductResult result) {
  if (result == BuyProductResult::Failed) return;
  RefreshWithShop();
  if (result == BuyProductResult::Success) StartRoutine(ShowHired());
}

Task<> ManagerVisitShopCellContext::ShowHired() {
  RandomPickManager::Instance()->ShowManagerPickResult(co_await _reveal);
  OnRefreshProductTrigger.Raise();
}

// ---- sending away

void ManagerVisitShopCellContext::ClickAdButton() {
  // One request at a time: taps are ignored while an earlier one still waits for an answer or an
  // ad.
  if (!_sendingAway && IsAdWatchable.Get() && IsReGachable.Get()) _sendingAway = StartRoutine(ReGachaManagerIndex());
}

// Asks the player. The answer does not count for somebody who has come at midnight in the meantime.
Task<bool> ManagerVisitShopCellContext::AskToSendAway() {
  // Remembers who the question is about. It is checked before asking and again after the answer,
  // so a yes counts only for that visitor.
  auto canLeave = [visitor = Saved::Shop()->ManagerVisitIndex] {
    return Saved::Shop()->ManagerVisitIndex == visitor && Saved::Shop()->CanAnotherManagerVisit();
  };
  if (!canLeave()) co_return false;
  SetRefreshManagerConfirmPopup(true);
  bool isConfirmed = co_await ContextControl::OpenConfirmPopup(
      {.Title = ShopData->GetName(),
       .Text = Localization::Fill(ScriptLocalization::Shop_Product_Item_VisitManager::RefreshWarning(),
                                  {{LocalizeParams::Manager, Name.Get()}}),
       .Cancel = ScriptLocalization::UI::Cancel()});
  SetRefreshManagerConfirmPopup(false);
  if (!isConfirmed) co_return false;
  co_return canLeave();
}

Task<> ManagerVisitShopCellContext::ReGachaManagerIndex() {
  int visitor = Saved::Shop()->ManagerVisitIndex;
  if (!co_await AskToSendAway()) co_return;
  if (!co_await AdManager::Instance()->ShowRewardAd(AdEntryPoint::Shop)) co_return;
  // Somebody who came at midnight, during the ad, leaves only if the player agrees.
  if (Saved::Shop()->ManagerVisitIndex != visitor && !co_await AskToSendAway()) co_return;
  // The index is read afresh, since the visitor may have changed during the ad. Nothing is saved
  // before this point, so refusing, or an ad that does not succeed, leaves both the visitor and
  // the wait as they were.
  Saved::Shop()->CalculateManagerVisitIndex(Saved::Shop()->ManagerVisitIndex);
  Saved::Shop()->SetManagerVisitAdWatched();
  Refresh();
  OnRefreshProductTrigger.Raise();
}
