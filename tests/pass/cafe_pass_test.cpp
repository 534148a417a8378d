/*
 * Plays the pass of one cafe through its window and checks what reaches the save: points, level,
 * cash, gems and the package in the storage. The CafePassTest cases start in a late game whose
 * fame is lifted just above the cafe's first star, press elements by their paths and compare the
 * result mostly with amounts read from the tables. The CafePassRules case calls the logic directly
 * for two later cafes. Time is moved by hand: Clock::Pass shifts the date, and RunSeconds then
 * lets the windows catch up.
 */
#include <gmock/gmock.h>

#include "game/data/tables/product_id.h"
#include "game/logic/game_logic.h"
#include "game/logic/pass_logic.h"
#include "game/logic/shop_logic.h"
#include "game/save/models/bean_card_data_model.h"
#include "game/save/models/pass_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/ui/windows/pass/cafe_pass_window_context.h"
#include "tests/balance.h"
#include "tests/errors_fail.h"
#include "tests/late_game.h"
#include "tests/rule_test.h"
#include "tests/simulated_player.h"

namespace {

// An index counted from zero: the text of the purchase dialog calls this cafe "Cafe 2".
constexpr int Cafe = 1;

PassLogic& Pass() { return GameLogic::Pass(); }
// The third value ties the points to this cafe's pass; another cafe needs an item of its own, as
// in the last test.
void AddExp(int exp) { Item::AddItem(Item(ItemType::CafePassExp, exp, Cafe)); }

struct CafePassRules : RuleTest {};

struct CafePassTest : testing::Test {
  // The button has to be missing first, so that its later presence is due to the fame. Adding the
  // requirement plus one minus the present fame lands one above the requirement from any start:
  // with 800 now and a requirement of 1000 it adds 201.
  CafePassTest() {
    Game.Begin({.Fame = 800, .Towers = 3});
    EXPECT_FALSE(Game.IsShown("Home/CafePassButton"));
    auto cafe = Saved::CurrentCafe();
    cafe->AddFame(Tables()->FameDict.at(Cafe).RequireFame_Star1 + 1 - cafe->Fame);
    Game.ReachHome();
  }
  // Works from the home screen, where the button is; a test that is in another window goes through
  // ReachHome first.
  void Open() {
    Game.Press("Home/CafePassButton");
    Game.RunSeconds(1);
  }

  LateGame Game;
};

TEST_F(CafePassTest, TasksRaiseTheLevelAndEachPresentIsPaidOnce) {
  constexpr double day = 24 * 3600;
  int days = Tables()->CafeDict.at(Cafe).CafePassDayDuration;
  // The label counts whole days that are left, so part of the first day already lowers it: a
  // duration of 30 reads 29d at the start and 28d one day later.
  Game.Expect("Home/CafePassButton/Time", fmt::format("{}d", days - 1));
  Clock::Pass(day);
  Game.RunSeconds(2);
  Game.Expect("Home/CafePassButton/Time", fmt::format("{}d", days - 2));
  EXPECT_FALSE(Game.IsShown("Home/CafePassButton/Badge"));
  Open();
  Game.Press("CafePass/Tasks");
  constexpr int emptyTipBox = 10002, watchFirstStory = 1;
  auto levels = Tables()->CafePassDict.at(Cafe);
  auto& tasks = Tables()->CafePassMissionDict.at(Cafe);
  // The two tasks completed below are worth this sum, which the two claims must add to the pass.
  int goal = tasks.at(emptyTipBox).MissionGoal, exp = tasks.at(emptyTipBox).Exp + tasks.at(watchFirstStory).Exp;
  // One more than the goal shows that the row prints the real count and does not stop at the goal:
  // a goal of 10 gives "11 / 10".
  Pass().AddCafePassMissionValue(PassMissionType::CollectTip, goal + 1);
  Saved::Stories()->AddWatchedCatStoryIndex(20000, 100);
  Game.RunSeconds(1.1);  // the list is refreshed once a second
  Game.Shot("pass_tasks");
  Game.Expect("CafePass/Rows", fmt::format("{} / {}", goal + 1, goal));
  Game.Press("CafePass/Grant");
  Game.Press("CafePass/Grant");  // each claim brings the next task to the top
  EXPECT_FALSE(Game.IsShown("CafePass/Grant"));
  Game.Expect("CafePass/Exp", fmt::format("{}/{}", exp, levels.at(1).RequireExp));
  Game.PressBack();

  // Subtracting what the tasks gave brings the pass exactly to the total of level 2. With 70
  // points earned and 200 needed it adds 130.
  AddExp(levels.at(2).CumulativeExp - exp);
  int cash = Saved::Resources()->Cash, gems = Saved::Resources()->Gem();
  Open();
  Game.Press("CafePass/Tasks");
  Game.Press("CafePass/Rewards");
  Game.RunSeconds(1);
  auto track = ContextOf<CafePassWindowContext>()->PassReward.Get();
  EXPECT_LT(track->LayoutContentNormalizedPosition.Get().y, 1) << "it does not open at rewards from long ago";
  Game.Shot("pass_track");
  // A single press pays the free rewards of both levels reached: cash for level 1 and gems for
  // level 2.
  Game.Press("CafePass/Levels/Free/Button");
  EXPECT_EQ(Saved::Resources()->Cash, cash + levels.at(1).FreeRewardAmount);
  EXPECT_EQ(Saved::Resources()->Gem(), gems + levels.at(2).FreeRewardAmount);

  // A purchase whose package still lies in the storage: the count alone must not open the paid
  // rewards, and the buy button leads to the storage instead of the shop.
  Saved::Shop()->AddPurchaseCount(ProductId::GetCafePassPackageShopIndex(Cafe));
  Saved::Shop()->AddStorageProduct(ProductId::GetCafePassPackageShopIndex(Cafe));
  Game.ComeBack();
  EXPECT_FALSE(Pass().HasGrantableReward(Cafe)) << "the package is still in the storage";
  Open();
  Game.Expect("CafePass/Heads/Buy", "🔓 Storeroom");
  Game.Press("CafePass/Heads/Buy");
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "ShopStorage");
  Game.ReachHome();
  // Removing the package from the storage is what makes the paid rewards grantable.
  Saved::Shop()->RemoveStorageProduct(ProductId::GetCafePassPackageShopIndex(Cafe));
  Game.RunSeconds(0.2);
  SimulatedPlayer(Game, {"CafePassHabit"}).PlayUntil([] { return !Pass().HasGrantableReward(Cafe); });
  // The free rewards must not be paid a second time, so cash stays where it was and gems grow by
  // the paid reward of level 1.
  EXPECT_EQ(Saved::Resources()->Cash, cash + levels.at(1).FreeRewardAmount);
  EXPECT_EQ(Saved::Resources()->Gem(), gems + levels.at(2).FreeRewardAmount + levels.at(1).PaidRewardAmount);
}

TEST_F(CafePassTest, PointsAreSoldForGemsAFewTimesADay) {
  Open();
  // Without gems the confirmed purchase must leave the pass at level 0.
  Saved::Resources()->SubtractGem(Saved::Resources()->Gem(), {}, "");
  Game.Press("CafePass/AddExp");
  Game.Press("Confirm/Buttons/Confirm");
  EXPECT_EQ(Pass().GetCafePassLevel(Cafe), 0);
  Game.ReachHome();

  auto& config = Tables()->Config;
  int packs = config.CafePassPurchaseExpMaxCount, points = config.CafePassPurchaseExp;
  // Gems for one pack more than the limit, so that the limit and not an empty purse ends the sale.
  // With 5 packs at 100 gems it adds 600, and 100 must be left at the end.
  Saved::Resources()->AddGem(0, config.CafePassPurchaseExpGemCost * (packs + 1), {}, "");
  Open();
  for (int pack = 0; pack < packs; pack++) {
    Game.Press("CafePass/AddExp");
    // The dialog shows the count before this purchase, so the first one reads 0.
    Game.Expect("Confirm/Text", fmt::format("Pass points for Cafe 2 x{}\nBought today\n({}/{})", points, pack, packs));
    Game.Press("Confirm/Buttons/Confirm");
    Game.RunSeconds(0.2);
  }
  // Integer division by the need of level 1, which is right as long as the levels reached need
  // equally many points.
  EXPECT_EQ(Pass().GetCafePassLevel(Cafe), packs * points / Tables()->CafePassDict.at(Cafe).at(1).RequireExp);
  EXPECT_EQ(Saved::Resources()->Gem(), config.CafePassPurchaseExpGemCost);
  EXPECT_FALSE(Game.IsShown("CafePass/AddExp"));
}

TEST_F(CafePassTest, NoMorePointsAreSoldThanThePassHasRoomFor) {
  constexpr int room = 30;
  auto& levels = Tables()->CafePassDict.at(Cafe);
  // Levels are numbered from 1, so the size of the table is also the key of the last level, and
  // its cumulative points are the whole pass.
  int all = levels.at(std::ssize(levels)).CumulativeExp, price = PassLogic::GemsForExp(room);
  AddExp(all - room);
  Saved::Resources()->AddGem(0, price, {}, "");
  int gems = Saved::Resources()->Gem();
  Open();
  Game.Press("CafePass/AddExp");
  Game.Press("Confirm/Buttons/Confirm");
  // The points must stop exactly at the end of the pass, for the price of the 30 that still fit
  // and not of a full pack.
  EXPECT_EQ(Saved::Passes()->GetExp(Cafe), all);
  EXPECT_EQ(Saved::Resources()->Gem(), gems - price);
  EXPECT_LT(price, Tables()->Config.CafePassPurchaseExpGemCost);
}

TEST_F(CafePassTest, TheLastLevelGivesTheSpecialPackageOnce) {
  auto& package = Tables()->ShopDict.at(ProductId::GetCafePassSpecialPackageShopIndex(Cafe));
  int gems = Saved::Resources()->Gem();
  Open();
  // The card is pressed before the pass is complete and must pay nothing.
  Game.Press("CafePass/Special/Card");
  EXPECT_EQ(Saved::Resources()->Gem(), gems);
  Game.Press("CafePass/Heads/Buy");
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "ShopDetail");
  Game.ReachHome();

  auto& levels = Tables()->CafePassDict.at(Cafe);
  AddExp(levels.at(std::ssize(levels)).CumulativeExp);
  constexpr double tooLate = 40 * 24 * 3600;  // to earn it, but not to claim it
  Clock::Pass(tooLate);
  EXPECT_FALSE(GameLogic::Shop().GetIsSale(ProductId::GetCafePassSpecialPackageShopIndex(Cafe)));
  // Collects the ordinary rewards first, so that the badge on the home button can come from the
  // special package. The finished tip task must not light the badge of the tasks.
  Pass().GrantAllRewards(Cafe);
  Pass().AddCafePassMissionValue(PassMissionType::CollectTip, 1000);
  Game.RunSeconds(1.1);
  EXPECT_TRUE(Game.IsShown("Home/CafePassButton/Badge"));
  Open();
  EXPECT_FALSE(Game.IsShown("CafePass/Tasks/Badge")) << "a complete pass needs no more points";
  Game.Shot("pass_earned");
  Game.Expect("CafePass/Special/Card", "Collect");
  // Taken again here, because the rewards granted above may have changed the gems.
  gems = Saved::Resources()->Gem();
  Game.Press("CafePass/Special/Card");
  Game.Press("ReceiveItem/Confirm");
  Game.Press("CafePass/Special/Card");
  EXPECT_EQ(Saved::Resources()->Gem(), gems + package.RewardItems[0].Amount);
  EXPECT_TRUE(Game.IsShown("CafePass/Special/Taken"));
}

TEST_F(CafePassRules, ThePassesOfLaterCafesPayOutEachLevel) {
  ErrorsFail errors;
  // Pairs a cafe with the bean card its pass must give exactly once. The first pair is spelled out
  // so that the type of the list can be deduced.
  for (auto [cafe, bean] : {std::pair(3, 12005), {4, 13005}}) {
    Pass().AddCafePass(cafe);
    // The purchase is counted but nothing is put in the storage, so the paid rewards are open at
    // once.
    Saved::Shop()->AddPurchaseCount(ProductId::GetCafePassPackageShopIndex(cafe));
    auto& levels = Tables()->CafePassDict.at(cafe);
    Item::AddItem(Item(ItemType::CafePassExp, levels.at(std::ssize(levels)).CumulativeExp, cafe));
    EXPECT_TRUE(Pass().IsPassMaxLevel(cafe));
    EXPECT_TRUE(Pass().GrantAllRewards(cafe).IsSuccess);
    EXPECT_FALSE(Pass().HasGrantableReward(cafe));
    EXPECT_EQ(Saved::BeanCards()->GetBeanCardAmount(bean), 1);
  }
  EXPECT_TRUE(GameLogic::Shop().HasPeriodBarista());
}

}  // namespace
