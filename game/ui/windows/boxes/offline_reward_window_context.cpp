/*
 * Shows one cafe's cold brew reward and keeps it current while the window is open. Showing the
 * window does a full Refresh and starts a clock; on later ticks FillOn compares minutes and
 * redraws just the amounts, or everything when the reward becomes collectable or stops being so.
 * The ad multiplier comes from _adStep, which outlives a single showing: collecting plainly raises
 * it, and collecting with an ad sets it back to 0. Both ways of collecting end in Leave.
 */
#include "game/ui/windows/boxes/offline_reward_window_context.h"

#include "game/app/scenes/scene_control.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/data/tables/product_id.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/buff_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/ui/windows/boxes/shop_links.h"
#include "game/ui/windows/shop/shop_cell_context.h"
#include "game/ui/windows/shop/shop_detail_window_context.h"
#include "texts/UI.h"

FIELDS(OfflineRewardWindowContext, SliderValue, RewardGrantableRatio, IsRewardGrantable, MaxMinute, CafeIdTerm,
       CafeIdParams, ElapsedMinuteParams, LeastMinuteParams, PromotionType, HasDutchBuff,
       IsPassDescriptionTooltipActive, PassCoreRewardDescription, SetTooltipActive, OpenShopRemoveAdProduct,
       OpenShopCafePassProduct, OpenShopDailyGemProduct)

namespace {
// The first match wins, so one product at most is promoted: ad removal, then this cafe's pass,
// then the daily gems. Ad removal is passed over while its buff is active, even if the shop still
// has the offer.
DutchPromotionType ChoosePromotion(int cafeIndex) {
  if (HasRemoveAdOffer() && !GameLogic::Buff().IsBuffActivatedAndValid(BuffType::RemoveAd))
    return DutchPromotionType::RemoveAd;
  if (GameLogic::Shop().IsOffered(ProductId::GetCafePassPackageShopIndex(cafeIndex)))
    return DutchPromotionType::CafePass;
  return GameLogic::Shop().IsOffered(ProductId::DailyGem) ? DutchPromotionType::DailyGem : DutchPromotionType::None;
}
}  // namespace

void OfflineRewardWindowContext::Initialize() {
  SetUp(WindowName::OfflineReward, ScriptTerms::UI::GetRewardTriple,
        {ItemType::Coin, ItemType::MouseCoin, ItemType::Cash});
}

// Without a fixed cafe the current one is asked for on every call, so the window follows the
// player to another cafe.
int OfflineRewardWindowContext::CafeIndex() const { return _cafeIndex.value_or(SceneControl::CurrentCafeIndex()); }

DutchTowerLogic& OfflineRewardWindowContext::DutchTower() const { return GameLogic::GetDutchTowerLogic(CafeIndex()); }

int OfflineRewardWindowContext::Multiplier() const {
  // The step must be a valid index, as at() throws otherwise. GetReward caps it at the last entry.
  return DataContainer::Instance()->Config.DutchAdMultipliers.at(_adStep);
}

std::vector<Item> OfflineRewardWindowContext::RewardsTimes(int multiplier) const {
  auto& tower = DutchTower();
  std::vector<Item> items = {{ItemType::Coin, tower.CoinReward * multiplier},
                             {ItemType::MouseCoin, tower.MouseCoinReward * multiplier}};
  // Cash gets a line only if there is some, while the two coin lines stay even at zero.
  if (tower.CashReward > 0) items.emplace_back(ItemType::Cash, tower.CashReward * multiplier);
  return items;
}

void OfflineRewardWindowContext::OnShowing() {
  SetTooltipActive(false);
  Refresh();
  // Ends the clock of an earlier showing, so that two never run at once.
  StopRoutine(_clock);
  _clock = EverySecond([this] { FillOn(); });
}

void OfflineRewardWindowContext::RefreshFilling() {
  auto& tower = DutchTower();
  // Must come before the reward is shown: RewardsTimes reads the tower's reward fields as they
  // stand and does not update them.
  tower.RefreshElapseTimeAndReward();
  _shownMinute = tower.ElapsedMinute();
  ElapsedMinuteParams.Set(LocalizeParams::Value, std::to_string(_shownMinute));
  SliderValue.Set(tower.ElapsedRatio());
}

void OfflineRewardWindowContext::FillOn() {
  // The minute is the smallest step shown, so ticks within the same minute change nothing.
  if (DutchTower().ElapsedMinute() == _shownMinute) return;
  // The buttons and the offer depend on this state too, and RefreshRewards leaves them alone.
  if (DutchTower().IsCollectable() != IsRewardGrantable.Get()) {
    Refresh();
    return;
  }
  RefreshRewards();
}

void OfflineRewardWindowContext::RefreshRewards() {
  RefreshFilling();
  ShowRewards(Multiplier());
}

void OfflineRewardWindowContext::Refresh() {
  auto& tower = DutchTower();
  RefreshRewards();
  CafeIdTerm.Set(CafeTermOf(CafeIndex()));
  CafeIdParams.Set(LocalizeParams::Value, std::to_string(CafeNumberOf(CafeIndex())));
  LeastMinuteParams.Set(LocalizeParams::Value, std::to_string(tower.MinMinute()));
  MaxMinute.Set(std::to_string(tower.MaxMinute()));
  RewardGrantableRatio.Set(tower.RewardGrantableRatio());
  IsRewardGrantable.Set(tower.IsCollectable());
  ShowOffer({.IsCollectable = tower.IsCollectable(), .Multiplier = Multiplier(), .Step = _adStep});
  PromotionType.Set(ChoosePromotion(CafeIndex()));
  RefreshBonuses();
}

void OfflineRewardWindowContext::RefreshBonuses() {
  std::string lines;
  // One line for each bonus that is bought and received: with both there are two lines with a
  // break between, with one there is no break, and with none the text is empty and HasDutchBuff is
  // false.
  for (auto [product, reward] :
       {std::pair(ProductId::GetCafePassPackageShopIndex(CafeIndex()), CoreRewardId::DutchFactor),
        {ProductId::DailyGem, CoreRewardId::DutchMinutes}}) {
    if (!GameLogic::Shop().IsPurchasedAndReceived(product)) continue;
    lines += (lines.empty() ? "" : "\n") + ShopCellContext::DescribeCoreReward(reward);
  }
  HasDutchBuff.Set(!lines.empty());
  PassCoreRewardDescription.Set(lines);
}

void OfflineRewardWindowContext::GetReward() {
  int lastStep = std::ssize(DataContainer::Instance()->Config.DutchAdMultipliers) - 1;
  // Asked before the tower pays out, since that can change the answer. With three multipliers
  // lastStep is 2, so plain collections take the step from 0 to 1, then 2, where it stays.
  if (DutchTower().IsCollectable()) _adStep = std::min(_adStep + 1, lastStep);
  DutchTower().GetReward();
  Leave();
}
void OfflineRewardWindowContext::GetRewardWithAd() {
  // Read before the step goes back to 0, or the player would be paid the first multiplier instead
  // of the one on the button.
  int multiplier = Multiplier();
  _adStep = 0;
  DutchTower().GetMultipliedReward(multiplier);
  Leave();
}

void OfflineRewardWindowContext::OpenShopRemoveAdProduct() { OpenProduct(ProductId::Growth3); }

void OfflineRewardWindowContext::OpenShopCafePassProduct() {
  OpenProduct(ProductId::GetCafePassPackageShopIndex(CafeIndex()));
}

void OfflineRewardWindowContext::OpenShopDailyGemProduct() { OpenProduct(ProductId::DailyGem); }

void OfflineRewardWindowContext::OpenProduct(int shopIndex) {
  // The window closes before the product's page opens. Nothing is collected on this way, and
  // _adStep keeps its value.
  Leave();
  ShopDetailWindowContext::Open(shopIndex);
}
