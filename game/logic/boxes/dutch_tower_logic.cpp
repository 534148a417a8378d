/*
 * Turns the minutes since the last collection into coins, mouse coins and cash for one cafe.
 * RefreshElapseTimeAndReward() puts the amounts into the public fields, and collecting pays from
 * those fields, so a refresh has to come first. Coins and mouse coins are computed afresh each
 * time, but cash is random and is therefore kept in the preferences. GetRewardSuccessfully() and
 * PourAway() both empty the tower through BeginAnew(), which resets the timer, the notification,
 * the stored cash and the fields together.
 */
#include "game/logic/boxes/dutch_tower_logic.h"

#include "game/app/services/ad_manager.h"
#include "game/app/services/cloud_services_manager.h"
#include "game/app/services/mobile_notification.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/share.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/progression/skill_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "texts/UI.h"

namespace {
int CoreReward(int index) {
  // A missing row counts as 0. That adds no minutes in MaxMinute(), but as the pass factor it
  // makes the whole reward 0.
  auto row = DataContainer::Instance()->ShopCoreRewardDict.Find(index);
  return row ? row->Param : 0;
}

// The preferences of a cafe that store the cash drawn so far.
struct StackedCash {
  // Cash is the sum drawn so far, Time the minutes which that sum covers, and Level the mastery
  // level it was drawn at. They are written and deleted together.
  std::string Level, Cash, Time;
  explicit StackedCash(int cafe)
      : Level(fmt::format("DUTCH_STACKED_MASTERY_LEVEL_{}", cafe)),
        Cash(fmt::format("DUTCH_STACKED_CASH_{}", cafe)),
        Time(fmt::format("DUTCH_STACKED_TIME_{}", cafe)) {}
};
}  // namespace

DutchTowerLogic::DutchTowerLogic(int cafeIndex)
    : CollectableContentLogic(TimeDataModel::TimerKey::OfflineReward + std::to_string(cafeIndex)),
      _cafeIndex(cafeIndex) {
  RefreshElapseTimeAndReward();
}

int DutchTowerLogic::MinMinute() { return DataContainer::Instance()->Config.OfflineRewardMinMinute; }

int DutchTowerLogic::MaxMinute() {
  int minutes = Saved::Masteries()->GetMasteryValue(MasteryId::DutchCapacity);
  minutes += static_cast<int>(SkillManager::Instance()->GetOverallSkillValue(SkillType::AddDutchTowerCapacity));
  if (GameLogic::Shop().IsPurchasedAndReceived(ProductId::DailyGem)) minutes += CoreReward(CoreRewardId::DutchMinutes);
  // At least one minute, even if mastery, skills and purchase add up to nothing, because the
  // ratios in the base class take this as their whole.
  return std::max(minutes, 1);
}

bool DutchTowerLogic::HasPassPackage() {
  return GameLogic::Shop().IsPurchasedAndReceived(ProductId::GetCafePassPackageShopIndex(_cafeIndex));
}

void DutchTowerLogic::RefreshElapseTimeAndReward() {
  CoinReward = MouseCoinReward = {};
  CashReward = 0;
  if (!IsCollectable()) return;
  // Counts whole minutes up to MaxMinute(): with room for 120 minutes, 5,430 passed seconds are 90
  // minutes and bring 5,400 seconds of income before the other factors.
  double factor = ElapsedMinute() * 60.0 *
                  DataContainer::Instance()->BalanceConfigDict.at(_cafeIndex).OfflineRewardMultiply *
                  SkillManager::Instance()->GetOverallSkillValue(SkillType::AddDutchTowerEfficiency);
  int passFactor = HasPassPackage() ? CoreReward(CoreRewardId::DutchFactor) : 1;
  CoinReward = GameLogic::Cafe().YieldPerSecond(ItemType::Coin, _cafeIndex) * factor * passFactor;
  MouseCoinReward = GameLogic::Cafe().YieldPerSecond(ItemType::MouseCoin, _cafeIndex) * factor * passFactor;
  // The factor is applied after the draw and isn't stored, so a pass bought later also raises cash
  // that was drawn before.
  CashReward = DrawCash() * passFactor;
}

int DutchTowerLogic::DrawCash() {
  auto row = Saved::Masteries()->GetMasteryData(MasteryId::DutchCash);
  if (!row) return 0;
  StackedCash keys(_cafeIndex);
  int cash = Preferences::GetInt(keys.Cash), time = Preferences::GetInt(keys.Time);
  bool wasEmptiedElsewhere = time > ElapsedSecond() / 60;  // on another device, whose save is played now
  // After a change of mastery level the old draws are dropped, and all the minutes so far are
  // drawn again with the new row.
  if (wasEmptiedElsewhere || Preferences::GetInt(keys.Level) != row->Level) cash = time = 0;
  // Draws just for the minutes not yet covered. With rounds of 30 minutes, 90 minutes elapsed and
  // 30 covered, two rounds follow and the covered time becomes 90. Another refresh in the same
  // minute draws nothing.
  int rounds = TimesIn(ElapsedMinute() - time, row->Param2);
  for (int i = 0; i < rounds; i++) {
    cash += Random::Int(row->Param0, row->Param1 + 1);
    time += row->Param2;
  }
  // Stored at once, so that refreshing or restarting can't reroll the cash.
  Preferences::SetInt(keys.Level, row->Level);
  Preferences::SetInt(keys.Cash, cash);
  Preferences::SetInt(keys.Time, time);
  return cash;
}

void DutchTowerLogic::GetMultipliedReward(int multiplier) {
  if (_watchingAd) return;
  if (IsCollectable())
    _watchingAd = StartRoutine(GrantAfterAd(multiplier));
  else
    GetReward();
}

Task<> DutchTowerLogic::GrantAfterAd(int multiplier) {
  RefreshElapseTimeAndReward();
  auto promised = std::tuple(CoinReward, MouseCoinReward, CashReward);  // a skill can end while the ad runs
  // Without a completed ad nothing is paid, and the timer and the drawn cash stay as they are.
  if (!co_await AdManager::Instance()->ShowRewardAd(AdEntryPoint::Dutch)) co_return;
  std::tie(CoinReward, MouseCoinReward, CashReward) = promised;
  // Called directly, because GetReward() would return at once while _watchingAd runs.
  GetRewardSuccessfully(multiplier);
}

void DutchTowerLogic::GetRewardSuccessfully(int multiplier) {
  OnGetRewarding.Raise();
  // If the save has no model for this cafe, its coins are skipped, but the cash is still paid and
  // the tower still starts again.
  if (auto cafe = Saved::Cafes()->CafeModelDict.Find(_cafeIndex)) {
    cafe->AddCoin(CoinReward * multiplier);
    cafe->AddMouseCoin(MouseCoinReward * multiplier, true);
  }
  Saved::Resources()->AddCash(CashReward * multiplier, ItemChangeReason::Dutch, "");
  // Has to follow the payments, since it overwrites the fields they read.
  BeginAnew();
  CloudServicesManager::LogDesignEvent("Dutch:Ads");
  Tell(Deed::EmptyDutchTower);
  OnGetRewarded.Raise();
}

int DutchTowerLogic::PourAway() {
  RefreshElapseTimeAndReward();
  int cash = CashReward;
  BeginAnew();
  return cash;
}

void DutchTowerLogic::BeginAnew() {
  EmptyTimer();
  RescheduleNotification();
  StackedCash keys(_cafeIndex);
  // The stored cash goes before the refresh, which should see an empty timer and no earlier draws.
  for (auto& key : {keys.Level, keys.Cash, keys.Time}) Preferences::Delete(key);
  RefreshElapseTimeAndReward();
}

void DutchTowerLogic::RescheduleNotification() {
  InitializeTimer();
  // With room for 120 minutes and 1,800 seconds passed, the notification is due in 5,400 seconds.
  auto full = (Clock::UtcNow() + std::chrono::seconds(MaxMinute() * 60 - ElapsedSecond())).ToLocal();
  MobileNotification::ScheduleLocalNotification(NotificationCategory::DutchTower,
                                                ScriptLocalization::UI::Dutch_Push_T(),
                                                ScriptLocalization::UI::Dutch_Push_Exp(), full);
}
