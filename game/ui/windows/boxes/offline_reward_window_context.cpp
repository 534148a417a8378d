#include "game/ui/windows/boxes/offline_reward_window_context.h"

#include "game/app/scenes/scene_control.h"
#include "game/data/data_container.h"
#include "game/data/tables/product_id.h"
#include "game/logic/buff_logic.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"

FIELDS(OfflineRewardWindowContext, Rewards, ResourceItemCells, SliderValue, RewardGrantableRatio,
       IsGrantableWithoutMultiple, IsRewardGrantable, MaxMinute, AdRewardButtonText, AdRewardMultiplier, AdRewardColor,
       CafeIdParams, ElapsedMinuteParams, PromotionType, HasDutchBuff, IsPassDescriptionTooltipActive,
       PassCoreRewardDescription, SetTooltipActive, GetReward, AdButton)

namespace {
DutchPromotionType ChoosePromotion() {
  auto isOffered = [](int product) {
    return !GameLogic::Shop().GetIsSoldOut(product) && GameLogic::Shop().GetIsSale(product);
  };
  if (isOffered(ProductId::Growth3) && !GameLogic::Buff().IsBuffActivatedAndValid(BuffType::RemoveAd))
    return DutchPromotionType::RemoveAd;
  if (isOffered(ProductId::GetCafePassPackageShopIndex(SceneControl::CurrentCafeIndex())))
    return DutchPromotionType::CafePass;
  return isOffered(ProductId::DailyGem) ? DutchPromotionType::DailyGem : DutchPromotionType::None;
}
}  // namespace

void OfflineRewardWindowContext::Initialize() {
  AdButton.Set(Make<AdButtonContext>(ScriptTerms::UI::GetRewardTriple, WindowName::OfflineReward,
                                     [this] { GetRewardWithAd(); }));
  for (auto type : {ItemType::Coin, ItemType::MouseCoin, ItemType::Cash})
    ResourceItemCells.Add(Make<ResourceItemTypeCellContext>(WindowName::OfflineReward, type));
}

void OfflineRewardWindowContext::Dispose() {
  WindowContext::Dispose();
  DisposeAll(ResourceItemCells);
}

int OfflineRewardWindowContext::CafeIndex() const { return _cafeIndex.value_or(SceneControl::CurrentCafeIndex()); }

DutchTowerLogic& OfflineRewardWindowContext::DutchTower() const { return GameLogic::GetDutchTowerLogic(CafeIndex()); }

std::vector<Item> OfflineRewardWindowContext::RewardsTimes(int multiplier) const {
  auto& tower = DutchTower();
  std::vector<Item> items = {{ItemType::Coin, tower.CoinReward * multiplier},
                             {ItemType::MouseCoin, tower.MouseCoinReward * multiplier}};
  if (tower.CashReward > 0) items.emplace_back(ItemType::Cash, tower.CashReward * multiplier);
  return items;
}

void OfflineRewardWindowContext::OnShowing() {
  SetTooltipActive(false);
  Refresh();
}

void OfflineRewardWindowContext::Refresh() {
  constexpr double pause = 2;  // the better offer is read first
  auto& tower = DutchTower();
  tower.RefreshElapseTimeAndReward();
  CafeIdParams.Set("VALUE", std::to_string(CafeIndex()));
  ElapsedMinuteParams.Set("VALUE", std::to_string(tower.ElapsedMinute()));
  DisposeAll(Rewards);
  for (auto& item : RewardsTimes(1)) Rewards.Add(Make<StringContext>(item.ToWithIconString()));
  SliderValue.Set(tower.ElapsedRatio());
  MaxMinute.Set(std::to_string(tower.MaxMinute()));
  RewardGrantableRatio.Set(tower.RewardGrantableRatio());
  IsRewardGrantable.Set(tower.IsCollectable());
  IsGrantableWithoutMultiple.Set(false);
  StopRoutines();
  After(Seconds(pause), [this] { IsGrantableWithoutMultiple.Set(true); });
  if (IsWindowVisible()) ContextOf<FocusModeWindowContext>()->IsCancelActive.Set(!tower.IsCollectable());
  RefreshMultiplier();
  PromotionType.Set(ChoosePromotion());
  RefreshBonuses();
}

void OfflineRewardWindowContext::RefreshBonuses() {
  std::string lines;
  for (auto [product, reward] :
       {std::pair(ProductId::GetCafePassPackageShopIndex(CafeIndex()), CoreRewardId::DutchFactor),
        {ProductId::DailyGem, CoreRewardId::DutchMinutes}}) {
    if (!GameLogic::Shop().IsPurchasedAndReceived(product)) continue;
    int value = DataContainer::Instance()->ShopCoreRewardDict.at(reward).Param;
    lines +=
        (lines.empty() ? "" : "\n") + Localization::Fill(Localization::Text(fmt::format("Shop/CoreReward/{}", reward)),
                                                         {{"VALUE", std::to_string(value)}});
  }
  HasDutchBuff.Set(!lines.empty());
  PassCoreRewardDescription.Set(lines);
}

void OfflineRewardWindowContext::RefreshMultiplier() {
  static const std::map<int, const char*> colors = {{3, "#0da861"}, {4, "#e4a743"}, {5, "#f14a3b"}};
  AdRewardButtonText.Set(
      Localization::Fill(ScriptLocalization::UI::GetReward_ADTriple(), {{"VALUE", std::to_string(_multiplier)}}));
  std::string text;
  for (auto& item : RewardsTimes(_multiplier)) text += (text.empty() ? "" : " ") + item.ToWithIconString();
  AdRewardMultiplier.Set(text);
  AdRewardColor.Set(*Rgba::Parse(colors.at(_multiplier)));
}

void OfflineRewardWindowContext::GetReward() {
  if (DutchTower().IsCollectable()) _multiplier = std::min(_multiplier + 1, MaxMultiplier);
  DutchTower().GetReward();
  Leave();
}
void OfflineRewardWindowContext::GetRewardWithAd() {
  DutchTower().GetMultipliedReward(std::exchange(_multiplier, FirstMultiplier));
  Leave();
}
void OfflineRewardWindowContext::Leave() {
  StopRoutines();
  ContextOf<FocusModeWindowContext>()->LeaveFocusMode();
}
void OfflineRewardWindowContext::OnBackRequested() {
  if (!IsRewardGrantable.Get()) Leave();
}
