/*
 * Checks the rewards that grow in two towers while time passes: the cold brew tower, which gives
 * coins, cheese and cash, and the paid cheese tower. The tests move time by booting the game
 * minutes later or by adding seconds to a timer, let a refresh turn the elapsed time into reward
 * fields, and then collect. What reaches the save is compared with a sum worked out from the yield
 * and the balance tables. Refresh, popup and ad share the cold brew's reward fields, so several
 * tests are about the order of these calls.
 */
#include <gtest/gtest.h>

#include "game/app/services/mobile_notification.h"
#include "game/data/tables/product_id.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/boxes/paid_cheese_tower_logic.h"
#include "game/logic/buff_logic.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/ui/ui_navigation.h"
#include "tests/late_game.h"
#include "tests/rule_test.h"
#include "tests/simulated_player.h"

namespace {

// googletest refuses TEST and TEST_F under one suite name, so the tests that need the fixture get
// a suite of their own.
struct CollectableContentRules : RuleTest {};

// The cold brew tower pays a share of the cafe's income, for part of the time away.
TEST(CollectableContentLogicTest, TheColdBrewFillsWhileTheGameIsClosed) {
  constexpr auto Number = &SimulatedPlayer::Number;
  TestGame game;
  game.Boot();
  SimulatedPlayer(game).Play(2);
  GameLogic::GetDutchTowerLogic(0).InitializeTimer();
  game.RunSeconds(1);
  double share = DataContainer::Instance()->BalanceConfigDict.at(0).OfflineRewardMultiply;
  // Minutes away, then minutes paid. The first 5 pay nothing and stay on the timer, so 25 more
  // make 30, while 600 are cut to 120.
  for (auto [away, paid] : {std::pair(5, 0), {25, 30}, {600, 120}}) {
    SCOPED_TRACE(away);
    game.Boot(std::chrono::minutes(away));
    SimulatedPlayer(game).Play(0.2);  // the opening
    auto& tower = GameLogic::GetDutchTowerLogic(0);
    auto cafe = Saved::CurrentCafe();
    tower.RefreshElapseTimeAndReward();
    int cash = tower.CashReward, purse = Saved::Resources()->Cash;
    tower.RefreshElapseTimeAndReward();
    EXPECT_EQ(tower.CashReward, cash) << "a refresh draws no new amount";
    EXPECT_EQ(cash > 0, paid >= 30);
    auto coins = cafe->Coin;
    // With a yield of 10 coins a second and a share of 0.5, 30 paid minutes promise 10 * 30 * 60 *
    // 0.5 = 9000 coins.
    double promised = Number(GameLogic::Cafe().YieldPerSecond(ItemType::Coin)) * paid * 60 * share;
    tower.GetReward();
    EXPECT_NEAR(Number(cafe->Coin - coins), promised, promised * 0.001);
    EXPECT_EQ(Saved::Resources()->Cash, purse + cash);
    tower.GetReward();
    EXPECT_NEAR(Number(cafe->Coin - coins), promised, promised * 0.001) << "it pays once";
    game.RunSeconds(1);  // until it is saved
  }
}

TEST(CollectableContentLogicTest, ANotificationComesWhenTheColdBrewIsFull) {
  LateGame game;
  game.Begin({.Towers = 30});
  Preferences::SetText("Permission/android.permission.POST_NOTIFICATIONS", "Granted");
  // Reads the file anew at each call, so it sees the latest schedule. A minute has 600'000'000
  // ticks: a call 36'000'000'000 ticks ahead is 60 minutes away.
  auto minutesToCall = [] {
    Json calls = Json::parse(Files::Read(Files::Folder() + "/notifications.json").value());
    auto ticks = calls.at(std::to_string(static_cast<int>(NotificationCategory::DutchTower))).at("ticks");
    return (ticks.get<int64_t>() - Clock::LocalNow().Ticks) / 600'000'000.;
  };
  auto minutesToFull = [] {
    auto& tower = GameLogic::GetDutchTowerLogic(1);
    return tower.MaxMinute() - tower.ElapsedSecond() / 60.;
  };
  Program::OnPaused.Raise(true);
  EXPECT_NEAR(minutesToCall(), minutesToFull(), 0.1);
  double before = minutesToFull();
  Saved::Masteries()->UnlockMastery(MasteryId::DutchCapacity);
  Saved::Masteries()->AddMasteryExp(MasteryId::DutchCapacity, 99);
  Saved::Masteries()->UpgradeMastery(MasteryId::DutchCapacity);
  // Without a clear rise in capacity the next comparison would prove nothing. More than a minute
  // is ten times the tolerance, so the old call time cannot pass for the new one.
  ASSERT_GT(minutesToFull(), before + 1);
  Program::OnPaused.Raise(true);
  EXPECT_NEAR(minutesToCall(), minutesToFull(), 0.1);

  constexpr int coldBrewLover = 12008;  // this manager raises the capacity
  Saved::Managers()->AddManager(coldBrewLover, 1);
  game.RunSeconds(1);
  game.Restart();
  EXPECT_NEAR(minutesToCall(), minutesToFull(), 0.1) << "also at the start";
}

TEST_F(CollectableContentRules, CashClaimedOnAnotherDeviceIsNotPaidAgain) {
  EnterSecondCafe();
  auto& tower = GameLogic::GetDutchTowerLogic(1);
  auto cashAfter = [&](int minutes) {
    Saved::Times()->SetTimerPassedSeconds("off_rwd_1", minutes * 60);
    tower.RefreshElapseTimeAndReward();
    return tower.CashReward;
  };
  EXPECT_GT(cashAfter(100), 0);
  // The timer is set and not added to, so it falls from 100 minutes to 12, as it does when another
  // device has collected. The cash drawn for the longer time has to be dropped, not kept for the
  // shorter one.
  EXPECT_EQ(cashAfter(12), 0);
}

TEST_F(CollectableContentRules, ThePassAndAnAdMultiplyTheWholeColdBrewReward) {
  constexpr int cafe = 1, byPass = 2, byAd = 3, week = 7;
  EnterSecondCafe();
  auto purses = [] {
    return std::array{SimulatedPlayer::Number(Saved::CurrentCafe()->Coin),
                      SimulatedPlayer::Number(Saved::CurrentCafe()->MouseCoin), double(Saved::Resources()->Cash)};
  };
  auto& tower = GameLogic::GetDutchTowerLogic(cafe);
  tower.AddTimerPassedSeconds(3600);
  tower.RefreshElapseTimeAndReward();
  // Taken before the pass is bought, so it is the reward with no factor at all.
  std::array plain{SimulatedPlayer::Number(tower.CoinReward), SimulatedPlayer::Number(tower.MouseCoinReward),
                   double(tower.CashReward)};
  Saved::Shop()->AddPurchaseCount(ProductId::GetCafePassPackageShopIndex(cafe));
  Item::AddItem({ItemType::RemoveAd, 1, week});  // each ad counts as watched
  auto before = purses();
  tower.GetMultipliedReward(byAd);
  // Pass and ad multiply each other: 2 * 3 = 6, so a plain 50 has to arrive as 300 in each of the
  // three purses.
  for (int purse = 0; purse < 3; purse++)
    EXPECT_NEAR((purses()[purse] - before[purse]) / plain[purse], byPass * byAd, 0.01) << purse;
}

TEST(CollectableContentLogicTest, TheColdBrewAlsoPaysForTheTimeInItsPopup) {
  constexpr auto Number = &SimulatedPlayer::Number;
  LateGame game;
  game.Begin({.Towers = 30});
  auto& tower = GameLogic::GetDutchTowerLogic(1);
  tower.InitializeTimer();
  // Fills the timer up to 20 minutes whatever is on it: with 15 seconds elapsed it adds 1185.
  tower.AddTimerPassedSeconds(20 * 60 - tower.ElapsedSecond());
  UINavigation::Push(WindowName::OfflineReward);
  game.RunSeconds(3);
  game.Expect("OfflineReward/Slider/Value", "20 min");
  tower.AddTimerPassedSeconds(90 * 60);
  game.RunSeconds(1.5);
  game.Expect("OfflineReward/Slider/Value", "110 min");
  auto cafe = Saved::CurrentCafe();
  auto coins = cafe->Coin;
  game.Press("OfflineReward/Get");
  double share = DataContainer::Instance()->BalanceConfigDict.at(1).OfflineRewardMultiply;
  // The time added behind the open popup counts too, 20 + 90 minutes. One percent of them is 66
  // seconds, which covers the few that the popup ran.
  double promised = Number(GameLogic::Cafe().YieldPerSecond(ItemType::Coin)) * 110 * 60 * share;
  EXPECT_NEAR(Number(cafe->Coin - coins), promised, promised * 0.01);
}

TEST(CollectableContentLogicTest, TheColdBrewPaysOnceWhenItIsCollectedDuringItsAd) {
  constexpr double longerThanAnAd = 10;
  TestGame game;
  game.Boot();
  SimulatedPlayer(game).Play(0.2);
  auto& tower = GameLogic::GetDutchTowerLogic(0);
  tower.AddTimerPassedSeconds(3600);
  tower.RefreshElapseTimeAndReward();
  auto purse = [] { return Saved::Resources()->Cash; };
  // Fixed before either call. With 10 in the purse and a reward of 4, the end has to be 18; paying
  // the plain reward as well would give 22.
  int doubled = purse() + 2 * tower.CashReward;
  tower.GetMultipliedReward(2);
  tower.GetReward();
  game.RunSeconds(longerThanAnAd);
  EXPECT_EQ(purse(), doubled);
}

TEST(CollectableContentLogicTest, TheColdBrewPaysWhatItPromisedBeforeTheAd) {
  LateGame game;
  game.Begin({.Towers = 30});
  auto& tower = GameLogic::GetDutchTowerLogic(1);
  tower.AddTimerPassedSeconds(3600);
  GameLogic::Buff().ActivateBuff(BuffType::Boost, 2);
  game.RunSeconds(1);
  tower.RefreshElapseTimeAndReward();
  // Refreshed while the boost is on. The boost is over when the ad has been seen, so an amount
  // worked out anew at that time would no longer be the promised one.
  BigNumber promised = tower.CoinReward, paid;
  Listener listener;
  listener.Listen(tower.OnGetRewarding, [&] { paid = tower.CoinReward; });
  tower.GetMultipliedReward(3);
  game.RunSeconds(10);
  EXPECT_FALSE(GameLogic::Buff().IsBuffActivated(BuffType::Boost));
  EXPECT_EQ(paid, promised);
}

struct PaidCheeseTowerTest : RuleTest {};

TEST_F(PaidCheeseTowerTest, PaysAsSoonAsItIsFullEnoughAndMoreAtEachLevel) {
  EnterSecondCafe();
  auto& truck = GameLogic::PaidCheeseTower();
  // With the cold brew's minimum at twice the truck's, the truck would not be collectable below if
  // it went by this setting.
  DataContainer::Instance()->Config.OfflineRewardMinMinute = 2 * truck.MinMinute();  // of the cold brew only
  auto& cheese = Saved::CurrentCafe()->MouseCoin;
  truck.InitializePaidCheeseTowerLevel();
  truck.InitializeTimer();
  std::vector<double> loads;
  for (int level = 1; level <= 4; level++) {
    truck.AddTimerPassedSeconds(truck.MinMinute() * 60);
    ASSERT_TRUE(truck.IsCollectable());
    cheese = {};
    truck.GetReward();
    loads.push_back(SimulatedPlayer::Number(cheese));
    truck.LevelUpPaidCheeseTower();
  }
  // Guards the next check, which empty loads would pass as well.
  EXPECT_GT(loads[0], 0);
  EXPECT_NEAR(loads[3], 2 * loads[0], loads[0] * 0.01);
}

TEST_F(PaidCheeseTowerTest, BringsSkinsAtLevelsFiveAndTen) {
  auto& truck = GameLogic::PaidCheeseTower();
  auto& skins = Saved::Resources()->SkinDict;
  truck.InitializePaidCheeseTowerLevel();
  for (int level = 2; level <= 10; level++) {
    truck.LevelUpPaidCheeseTower();
    // Whole division: levels 2 to 4 expect 0 skins, 5 to 9 expect 1, and 10 expects 2.
    EXPECT_EQ(std::ssize(skins), level / 5) << level;
  }
  truck.ResetPromotionTimer();
  std::chrono::seconds interval(DataContainer::Instance()->Config.FloorPromotionInterval);
  Clock::Set(Clock::UtcNow() + interval / 2, {});
  EXPECT_NEAR(truck.PromotionElapsedRatio(), 0.5, 0.01);
}

}  // namespace
