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
#include "tests/errors_fail.h"
#include "tests/late_game.h"
#include "tests/rule_test.h"
#include "tests/simulated_player.h"

namespace {

constexpr int Cafe = 1, OneStar = 1000;

PassLogic& Pass() { return GameLogic::Pass(); }
void AddExp(int exp) { Item::AddItem(Item(ItemType::CafePassExp, exp, Cafe)); }

struct CafePassRules : RuleTest {};

struct CafePassTest : testing::Test {
  CafePassTest() {
    Game.Begin({.Fame = OneStar, .Towers = 3});
    EXPECT_FALSE(Game.IsShown("Home/CafePassButton"));
    Saved::CurrentCafe()->AddFame(1);
    Game.ReachHome();
  }
  void Open() {
    Game.Press("Home/CafePassButton");
    Game.RunSeconds(1);
  }

  LateGame Game;
};

TEST_F(CafePassTest, TasksRaiseTheLevelAndEachPresentIsPaidOnce) {
  constexpr double day = 24 * 3600;
  Game.Expect("Home/CafePassButton/Time", "29d");
  Clock::Pass(day);
  Game.RunSeconds(2);
  Game.Expect("Home/CafePassButton/Time", "28d");
  EXPECT_FALSE(Game.IsShown("Home/CafePassButton/Badge"));
  Open();
  Game.Press("CafePass/Tasks");
  Pass().AddCafePassMissionValue(PassMissionType::CollectTip, 4);
  Saved::Stories()->AddWatchedCatStoryIndex(20000, 100);
  Game.RunSeconds(1.1);  // the list follows the cafe
  Game.Shot("pass_tasks");
  Game.Expect("CafePass/Rows", "4 / 3");
  Game.Press("CafePass/Grant");
  Game.Press("CafePass/Grant");
  EXPECT_FALSE(Game.IsShown("CafePass/Grant"));
  Game.Expect("CafePass/Exp", "70/100");
  Game.PressBack();

  AddExp(130);
  int cash = Saved::Resources()->Cash, gems = Saved::Resources()->Gem();
  Open();
  Game.Press("CafePass/Tasks");
  Game.Press("CafePass/Rewards");
  Game.RunSeconds(1);
  auto track = ContextOf<CafePassWindowContext>()->PassReward.Get();
  EXPECT_LT(track->LayoutContentNormalizedPosition.Get().y, 1) << "it does not begin at what was granted long ago";
  Game.Shot("pass_track");
  Game.Press("CafePass/Levels/Free/Button");
  EXPECT_EQ(Saved::Resources()->Cash, cash + 20);
  EXPECT_EQ(Saved::Resources()->Gem(), gems + 10);

  Saved::Shop()->AddPurchaseCount(ProductId::GetCafePassPackageShopIndex(Cafe));
  Saved::Shop()->AddStorageProduct(ProductId::GetCafePassPackageShopIndex(Cafe));
  Game.ComeBack();
  EXPECT_FALSE(Pass().HasGrantableReward(Cafe)) << "the package is still in the storage";
  Open();
  Game.Expect("CafePass/Heads/Buy", "🔓 Storeroom");
  Game.Press("CafePass/Heads/Buy");
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "ShopStorage");
  Game.ReachHome();
  Saved::Shop()->RemoveStorageProduct(ProductId::GetCafePassPackageShopIndex(Cafe));
  Game.RunSeconds(0.2);
  SimulatedPlayer(Game, {"CafePassHabit"}).PlayUntil([] { return !Pass().HasGrantableReward(Cafe); });
  EXPECT_EQ(Saved::Resources()->Cash, cash + 20);
  EXPECT_EQ(Saved::Resources()->Gem(), gems + 40);
}

TEST_F(CafePassTest, PointsAreSoldFiveTimesADayToWhoHasTheGems) {
  Open();
  Saved::Resources()->SubtractGem(Saved::Resources()->Gem(), {}, "");
  Game.Press("CafePass/AddExp");
  Game.Press("Confirm/Buttons/Confirm");
  EXPECT_EQ(Pass().GetCafePassLevel(Cafe), 0);
  Game.ReachHome();

  Saved::Resources()->AddGem(0, 600, {}, "");
  Open();
  for (int pack = 0; pack < 5; pack++) {
    Game.Press("CafePass/AddExp");
    Game.Expect("Confirm/Text", fmt::format("Pass points for cafe 1 x100\nBought today\n({}/5)", pack));
    Game.Press("Confirm/Buttons/Confirm");
    Game.RunSeconds(0.2);
  }
  EXPECT_EQ(Pass().GetCafePassLevel(Cafe), 5);
  EXPECT_EQ(Saved::Resources()->Gem(), 100);
  EXPECT_FALSE(Game.IsShown("CafePass/AddExp"));
}

TEST_F(CafePassTest, TheLastLevelEarnsTheSpecialPackageOnceAndTheGoldenSideIsInTheShop) {
  int gems = Saved::Resources()->Gem();
  Open();
  Game.Press("CafePass/Special/Card");
  EXPECT_EQ(Saved::Resources()->Gem(), gems);
  Game.Press("CafePass/Heads/Buy");
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "ShopDetail");
  Game.ReachHome();

  AddExp(2000);
  Open();
  Game.Press("CafePass/Special/Card");
  Game.Press("ReceiveItem/Confirm");
  Game.Press("CafePass/Special/Card");
  EXPECT_EQ(Saved::Resources()->Gem(), gems + 300);
  EXPECT_TRUE(Game.IsShown("CafePass/Special/Taken"));
}

TEST_F(CafePassRules, ThePassesOfLaterCafesPayOutEachLevel) {
  ErrorsFail errors;
  for (auto [cafe, bean] : {std::pair(3, 12005), {4, 13005}}) {
    Pass().AddCafePass(cafe);
    Saved::Shop()->AddPurchaseCount(ProductId::GetCafePassPackageShopIndex(cafe));
    Item::AddItem(Item(ItemType::CafePassExp, 2000, cafe));
    EXPECT_TRUE(Pass().IsPassMaxLevel(cafe));
    EXPECT_TRUE(Pass().GrantAllRewards(cafe).IsSuccess);
    EXPECT_FALSE(Pass().HasGrantableReward(cafe));
    EXPECT_EQ(Saved::BeanCards()->GetBeanCardAmount(bean), 1);
  }
  EXPECT_TRUE(GameLogic::Shop().HasPeriodBarista());
}

}  // namespace
