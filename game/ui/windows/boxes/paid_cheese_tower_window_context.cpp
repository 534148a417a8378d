/*
 * Runs the cheese truck's panel, which is either showing the present load or previewing the next
 * level. A clock refreshes the load every second but pauses during the preview, whose title,
 * figures and button text use the same properties. Collecting goes through GetReward, which may
 * first ask a question when a later cafe is open, and ends in Unload. Levelling takes two presses
 * of the same button, both handled by EnterLevelUpMode. Leaving the preview always means clearing
 * its flag and then refreshing, so that the present figures return.
 */
#include "game/ui/windows/boxes/paid_cheese_tower_window_context.h"

#include "game/cafe/boxes/paid_cheese_tower.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/data/tables/product_id.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/server/backend_manager.h"
#include "game/ui/check_marks.h"
#include "game/ui/collect_effect.h"
#include "game/ui/level_text.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "texts/UI.h"

FIELDS(PaidCheeseTowerWindowContext, ResourceItemCells, IsTowerPurchased, TitleText, SliderValue, RewardGrantableRatio,
       MaxMinute, ElapsedMinuteText, MouseCoinText, MouseCoinReward, IsRewardGrantable, IsMaxLevel, IsLevelUpMode,
       LevelText, LevelUpCostText, UpgradeText, EfficiencyText, IsWarnPopupOpen, ShouldIgnoreWarn, WarnDescriptionText,
       WarnLastCafeText, GetReward, GrantRewardDespiteWarning, CloseWarnPopup, EnterLevelUpMode, OnClickMouseCoin,
       OnClickEfficiency, PressCloseButton)

namespace {

PaidCheeseTowerLogic& Truck() { return GameLogic::PaidCheeseTower(); }
int CurrentCafe() { return GameLogic::Cafe().CurrentCafeIndex(); }

// The last cafe where the truck can unload.
int LastCafe() {
  // Stays 0 if no cafe is open. Otherwise each open cafe replaces the one before, so the last in
  // the dictionary's order wins.
  int last = 0;
  for (auto& cafe : Saved::Cafes()->CafeModelDict)
    if (Truck().GetTowerState(cafe.Index) == PaidCheeseTowerState::Open) last = cafe.Index;
  return last;
}

// None at the highest level.
std::optional<Item> LevelUpCost() {
  auto& levels = DataContainer::Instance()->PaidCheeseTowerLevelDict;
  auto row = levels.Find(Truck().Level());
  // A level's row holds the price of leaving that level. With 10 rows, level 9 still has a price
  // and level 10 has none; a level without a row has none either.
  if (!row || Truck().Level() >= std::ssize(levels)) return {};
  return Item(ItemType::Gem, row->LevelUpGemCost);
}

constexpr auto IgnoreWarnKey = "IGNORE_PAID_CHEESE_TOWER_WARN";

}  // namespace

void PaidCheeseTowerWindowContext::Initialize() {
  AddCounters(ResourceItemCells, WindowName::PaidCheeseTower, {ItemType::Gem, ItemType::MouseCoin});
  // The holder is made once, because ShowFigures writes into it through Get and needs it to exist.
  MouseCoinReward.Set(Make<StringContext>());
  RememberCheckMarkForToday(*this, ShouldIgnoreWarn, IgnoreWarnKey);
}

void PaidCheeseTowerWindowContext::Dispose() {
  WindowContext::Dispose();
  DisposeAll(ResourceItemCells);
}

// If the window was left with a question open, the next press must not count as the answer.
void PaidCheeseTowerWindowContext::OnShowing() {
  CloseWarnPopup();
  IsLevelUpMode.Set(false);
  EverySecond([this] {
    // A refresh now would put the present level's title and figures over the preview.
    if (!IsLevelUpMode.Get()) Refresh();
  });
}

void PaidCheeseTowerWindowContext::Refresh() { Refresh(CurrentCafe()); }

void PaidCheeseTowerWindowContext::Refresh(int cafeIndex) {
  IsTowerPurchased.Set(GameLogic::Shop().IsPurchasedAndReceived(ProductId::SpecialFacility1));
  TitleText.Set(ScriptLocalization::UI_PaidCheeseTower::Title());
  // Without the truck just the title and the purchase flag are set; the other properties keep what
  // they had.
  if (!IsTowerPurchased.Get()) return;
  auto& truck = Truck();
  // Updates the load first, so that the time, the ratio and the reward below belong to the same
  // moment.
  truck.RefreshElapseTimeAndReward();

  ElapsedMinuteText.Set(WithValue(ScriptLocalization::UI::Time_Min(), truck.ElapsedMinute()));
  SliderValue.Set(truck.ElapsedRatio());
  MaxMinute.Set(std::to_string(truck.MaxMinute()));
  RewardGrantableRatio.Set(truck.RewardGrantableRatio());
  // Refresh can also be called from outside during the preview, and the load must stay locked
  // then.
  IsRewardGrantable.Set(truck.IsCollectable() && !IsLevelUpMode.Get());
  ShowFigures(truck.Level(), truck.GetRewardByCafeIndex(cafeIndex));

  auto cost = LevelUpCost();
  LevelText.Set(LevelTextOf(truck.Level()));
  // No price is what marks the highest level, and the cost text is empty in that case.
  IsMaxLevel.Set(!cost);
  LevelUpCostText.Set(cost ? cost->ToWithIconString() : "");
  UpgradeText.Set(ScriptLocalization::UI::Upgrade());

  WarnDescriptionText.Set(WithValue(ScriptLocalization::UI_PaidCheeseTower_Alert_GrantInPreviousCafe::Description1(),
                                    CafeNameOf(cafeIndex)));
  WarnLastCafeText.Set(WithValue(ScriptLocalization::UI_PaidCheeseTower_Alert_GrantInPreviousCafe::Description2(),
                                 CafeNameOf(LastCafe())));
}

void PaidCheeseTowerWindowContext::ShowFigures(int level, const BigNumber& reward) {
  // A factor of 1.5 reads 150%. The cast drops any fraction of a percent.
  EfficiencyText.Set(fmt::format("{}%", static_cast<int>(PaidCheeseTowerLogic::EfficiencyAt(level) * 100)));
  PurchaseCostItem = Item(ItemType::MouseCoin, reward);
  MouseCoinReward.Get()->Value.Set(PurchaseCostItem.ToWithIconString());
}

// ---- the load

void PaidCheeseTowerWindowContext::GetReward() {
  if (!IsRewardGrantable.Get()) return;
  // Asks first if the player is not in the last open cafe, unless the check mark is set. The load
  // stays in the truck until GrantRewardDespiteWarning.
  if (!ShouldIgnoreWarn.Get() && CurrentCafe() != LastCafe())
    SetWarnPopupActive(true);
  else
    Unload();
}

void PaidCheeseTowerWindowContext::GrantRewardDespiteWarning() {
  CloseWarnPopup();
  Unload();
}

void PaidCheeseTowerWindowContext::Unload() {
  Truck().GetReward();
  // Shows the new state at once instead of at the next tick.
  Refresh();
}

// ---- the level

void PaidCheeseTowerWindowContext::EnterLevelUpMode() {
  // At the highest level the button does nothing. LevelUp relies on this test when it takes the
  // price without checking.
  if (!LevelUpCost()) return;
  // At level 4 the first press previews level 5, and the second lands here and pays.
  if (IsLevelUpMode.Get()) {
    LevelUp();
    return;
  }
  int next = Truck().Level() + 1;
  IsLevelUpMode.Set(true);
  IsRewardGrantable.Set(false);
  TitleText.Set(WithValue(ScriptLocalization::UI_LevelUp::ConfirmTitle(), next));
  UpgradeText.Set(ScriptLocalization::UI::Confirm());
  ShowFigures(next, Truck().GetNextLevelRewardByCafeIndex(CurrentCafe()));
}

void PaidCheeseTowerWindowContext::LevelUp() {
  bool isPaid = ContextControl::TryPay(*LevelUpCost(), ItemChangeReason::CheeseTower);
  // The level rises only after the payment succeeded. If it failed there is no effect to play, and
  // the panel just returns to the present level.
  auto look = isPaid ? Truck().LevelUpPaidCheeseTower() : std::nullopt;
  if (look) CollectEffect::ExecuteEffect(*look);
  LeaveLevelUpMode();
  // The truck in the cafe is told last, after a paid level and if there is one in the scene.
  if (auto truck = PaidCheeseTower::Get(); truck && isPaid) truck->OnLevelUp();
}

void PaidCheeseTowerWindowContext::LeaveLevelUpMode() {
  // Cleared before Refresh, which reads it to decide whether the load can be collected.
  IsLevelUpMode.Set(false);
  Refresh();
}

// ---- explaining and leaving

void PaidCheeseTowerWindowContext::OnClickMouseCoin(SceneObject& button) {
  LeaveLevelUpMode();
  ContextControl::OpenTooltip(button, {ScriptLocalization::UI_PaidCheeseTower::MouseCoin()});
}

void PaidCheeseTowerWindowContext::OnClickEfficiency(SceneObject& button) {
  LeaveLevelUpMode();
  ContextControl::OpenTooltip(button, {ScriptLocalization::UI_PaidCheeseTower::Efficiency()});
}

void PaidCheeseTowerWindowContext::OnBackRequested() {
  if (UINavigation::ContainsWindow(WindowName::Story)) return;
  // One press undoes one layer: the question first, then the preview, and only then does the
  // player leave the focus mode. While the story window is open, back does nothing.
  if (IsWarnPopupOpen.Get())
    CloseWarnPopup();
  else if (IsLevelUpMode.Get())
    LeaveLevelUpMode();
  else
    ContextOf<FocusModeWindowContext>()->LeaveFocusMode();
}
