/*
 * Fills one truck for all cafes and pays it out in mouse coins to the cafe being played. The
 * amount follows from that cafe's income, the passed seconds and the square root of the truck's
 * level, so the same filling is worth more or less depending on where it is collected. Levelling
 * up can also hand out a skin, which is put on at once. A second saved timer paces the offers and
 * has no effect on the filling.
 */
#include "game/logic/boxes/paid_cheese_tower_logic.h"

#include "game/data/data_container.h"
#include "game/data/tables/product_id.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/logic/skin_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"

namespace {
constexpr auto PromotionTimerKey = TimeDataModel::TimerKey::PaidCheeseTowerPromotion;

// The level must match exactly, so a level without a skin of its own gives nothing.
std::optional<int> LookOfLevel(int level) {
  for (auto& [index, skin] : DataContainer::Instance()->SkinDict)
    if (skin.AcquisitionType == DataTable::SkinAcquisitionType::CheeseTruck && skin.AcquisitionTypeParam == level)
      return index;
  return {};
}
}  // namespace

PaidCheeseTowerLogic::PaidCheeseTowerLogic() : CollectableContentLogic(TimeDataModel::TimerKey::PaidCheeseTower) {
  constexpr int longAgo = 99999;  // seconds: the first offer comes at once
  RefreshElapseTimeAndReward();
  if (!Saved::Times()->HasTimer(PromotionTimerKey)) Saved::Times()->SetTimerPassedSeconds(PromotionTimerKey, longAgo);
}

int PaidCheeseTowerLogic::Level() { return Saved::Towers()->PaidCheeseTowerLevel; }
// Rounded down to whole minutes: a limit of 3,630 seconds makes the truck count as full after 60
// minutes, while RewardAtLevel() goes on growing for the last 30 seconds.
int PaidCheeseTowerLogic::MaxMinute() { return DataContainer::Instance()->Config.PaidCheeseTowerMaxSecond / 60; }

// Counts seconds and ignores MinMinute(), which callers check. An income of 2 per second, 3,000
// seconds, level 4 and a scale of 1 give 2 * 3,000 * 2 = 12,000.
BigNumber PaidCheeseTowerLogic::RewardAtLevel(int cafeIndex, int level) {
  auto& config = DataContainer::Instance()->Config;
  return GameLogic::Cafe().YieldPerSecond(ItemType::MouseCoin, cafeIndex) *
         std::min(ElapsedSecond(), config.PaidCheeseTowerMaxSecond) * EfficiencyAt(level) *
         config.PaidCheeseTowerIncomeScale;
}
BigNumber PaidCheeseTowerLogic::GetRewardByCafeIndex(int cafeIndex) { return RewardAtLevel(cafeIndex, Level()); }
BigNumber PaidCheeseTowerLogic::GetNextLevelRewardByCafeIndex(int cafeIndex) {
  return RewardAtLevel(cafeIndex, Level() + 1);
}

void PaidCheeseTowerLogic::RefreshElapseTimeAndReward() {
  int cafe = GameLogic::Cafe().CurrentCafeIndex();
  // Cafe index 0 gets no reward, and its income isn't asked for.
  MouseCoinReward = IsCollectable() && cafe != 0 ? GetRewardByCafeIndex(cafe) : BigNumber();
}

void PaidCheeseTowerLogic::GetRewardSuccessfully(int multiplier) {
  OnGetRewarding.Raise();
  auto cafe = Saved::CurrentCafe();
  // Paid before the timer is emptied, as the refresh below then clears the amount.
  cafe->AddMouseCoin(MouseCoinReward * multiplier, true);
  EmptyTimer();
  RefreshElapseTimeAndReward();
  OnGetRewarded.Raise();
}

void PaidCheeseTowerLogic::InitializePaidCheeseTowerLevel() { Saved::Towers()->InitializePaidCheeseTowerLevel(); }

std::optional<Item> PaidCheeseTowerLogic::LevelUpPaidCheeseTower() {
  Saved::Towers()->LevelUpPaidCheeseTower();
  // Looked up after the level-up, so it is the new level that counts.
  auto look = LookOfLevel(Level());
  if (!look) return {};
  Item reward(ItemType::Skin, 1, *look);
  Item::AddItem(reward, ItemChangeReason::CheeseTower);
  GameLogic::Skin().DressAll(SkinType::CheeseTruck, *look);
  return reward;
}

PaidCheeseTowerState PaidCheeseTowerLogic::GetTowerState(int cafeIndex) {
  if (!GameLogic::Content().IsContentUnlocked(ContentType::Staffing)) return PaidCheeseTowerState::Hidden;
  // A truck that has been bought still shows as closed when the cafe has no towers left to count.
  bool isOpen = GameLogic::Shop().IsPurchasedAndReceived(ProductId::SpecialFacility1) &&
                GameLogic::Cafe().GetRestTowerCount(cafeIndex) > 0;
  return isOpen ? PaidCheeseTowerState::Open : PaidCheeseTowerState::Closed;
}

float PaidCheeseTowerLogic::PromotionElapsedRatio() {
  int interval = DataContainer::Instance()->Config.FloorPromotionInterval;
  // Not capped at 1: with an interval of 3,600, a wait of 7,200 seconds gives 2.
  return static_cast<float>(Saved::Times()->GetTimerPassedSeconds(PromotionTimerKey)) / static_cast<float>(interval);
}
void PaidCheeseTowerLogic::ResetPromotionTimer() { Saved::Times()->SaveTimerNow(PromotionTimerKey); }
