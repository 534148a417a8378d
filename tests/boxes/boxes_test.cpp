/*
 * Plays the boxes, the cheese truck and the cashier in the running game: it begins a late game,
 * lets the boxes fill, presses their buttons and compares the purses with the balance tables. Time
 * passes in two ways. LetTimePass moves the timers while the game keeps running, and ComeBack
 * starts the game again after an absence. Since a restart loads the tables again, numbers that are
 * needed across one have to be copied first.
 */
#include <gtest/gtest.h>

#include "game/app/scenes/scene_control.h"
#include "game/cafe/boxes/cashier.h"
#include "game/cafe/boxes/cheese_box.h"
#include "game/cafe/boxes/paid_cheese_tower.h"
#include "game/cafe/boxes/speed_boost_box.h"
#include "game/cafe/boxes/tip_box.h"
#include "game/logic/buff_logic.h"
#include "game/logic/cafe_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/ui/windows/boxes/paid_cheese_tower_window_context.h"
#include "game/ui/windows/boxes/reward_box_window_context.h"
#include "game/ui/windows/world/world_map_prestige_context.h"
#include "tests/balance.h"
#include "tests/boxes/box_steps.h"
#include "tests/fame_for.h"
#include "tests/floor/bubble_over.h"
#include "tests/late_game.h"
#include "tests/simulated_player.h"
#include "tests/story/own_story.h"
#include "tests/wealth.h"

using namespace std::chrono_literals;

namespace {

struct BoxesTest : testing::Test {
  // The fame for the speed boost box is enough for the other boxes in these tests too.
  static inline const int AllBoxesOpen = FameFor(ContentType::SpeedBoostBox);
  // Long enough for an ad to end and pay its reward.
  static constexpr double AdSeconds = 4;
  LateGame Game;

  static CafeModel& Cafe() { return *Saved::CurrentCafe(); }
  static double Number(const BigNumber& amount) { return SimulatedPlayer::Number(amount); }

  // The gain from pressing a button, measured in the same frame so that nothing else is earned.
  double GainOf(const std::string& button, BigNumber CafeModel::* purse) {
    double before = Number(Cafe().*purse);
    PlayScript::Press(button);
    double gain = Number(Cafe().*purse) - before;
    // Frames run only after the second reading, so that the effects of the press can play out.
    Game.RunSeconds(1);
    return gain;
  }
  void Open(const std::string& button) {
    Game.Press(button);
    Game.RunSeconds(2.2);
  }
};

TEST_F(BoxesTest, EachBoxPaysByItsFormulaAfterAnyTimeAway) {
  Game.Begin({.Fame = AllBoxesOpen});
  ReceiveCheeseTruck();
  Game.ComeBack();
  // This and the cafe's balance are copies, because each round of the loop restarts the game and
  // loads the tables again.
  FillingTimes full;
  auto cafe = Tables()->BalanceConfigDict.at(1);
  for (auto away : {std::max<std::chrono::seconds>(full.Tips, full.SomeOnTruck), full.Jazz + 40min, full.Truck + 2h}) {
    SCOPED_TRACE(away.count());
    Game.ComeBack(away);
    Game.Shot(fmt::format("boxes_home_{}", away.count()));
    int cash = Cash();
    Open("Home/TipBox/Button");
    // Dividing the gain by the income turns coins into seconds: 1200 coins at 2 per second are 600
    // seconds, which is what the balance table gives.
    EXPECT_NEAR(GainOf("TipBox/Plain/Get", &CafeModel::Coin) / CoinIncome(), cafe.TipBoxRewardMultiply, 0.01);
    EXPECT_EQ(Cash(), cash + 1);
    EXPECT_FALSE(Game.IsShown("Home/TipBox"));

    // The absences differ in length, so a box must be offered exactly when its own filling time
    // has passed.
    ASSERT_EQ(Game.IsShown("Home/CheeseBox"), away >= full.Cheese);
    ASSERT_EQ(Game.IsShown("Home/SpeedBoostBox"), away >= full.Jazz);
    if (away >= full.Cheese) {
      Open("Home/CheeseBox/Cheese");
      Game.Shot("cheese_box_full");
      EXPECT_NEAR(GainOf("CheeseBox/Plain/Get", &CafeModel::MouseCoin) / CheeseIncome(), cafe.CheeseBoxRewardMultiply,
                  0.01);
    }

    ASSERT_TRUE(BubbleOver(*PaidCheeseTower::Get()));
    BubbleOver(*PaidCheeseTower::Get())->OnClick();
    Game.RunSeconds(1);
    // Dividing by income and scale gives the seconds the truck was loaded. The longest absence
    // goes two hours beyond a full truck, and those hours must not be paid.
    double seconds =
        GainOf("PaidCheeseTower/Get", &CafeModel::MouseCoin) / CheeseIncome() / full.Config.PaidCheeseTowerIncomeScale;
    EXPECT_NEAR(seconds, std::min(away, full.Truck).count(), 45);
    Game.Press("PaidCheeseTower/Close");
  }
}

TEST_F(BoxesTest, TheAdMultiplierGrowsWithPlainPayoutsAndResetsAfterAnAd) {
  Game.Begin({.Fame = AllBoxesOpen});
  const auto [first, second, third] = Tables()->Config.BoxAdMultipliers;
  auto openFull = [&](const std::string& offer) {
    LetTimePass(Game, FillingTimes().Tips);
    Open("Home/TipBox/Button");
    Game.Expect("TipBox/AdButton", offer);
  };
  auto times = [](int multiplier) { return fmt::format("Collect {}×", multiplier); };
  // Each plain payout raises the next offer by one step.
  for (int multiplier : {first, second, third}) {
    openFull(times(multiplier));
    auto tag = TipBox::Get()->Object().Find("Tags")->GetBelow<Label>();
    EXPECT_EQ(tag ? tag->Text : "", fmt::format("×{}", multiplier));
    Game.PressBack();
    Game.Press("TipBox/Plain/Get");  // the back key does not close a full box
    Game.Shot("tip_box_pours");
  }
  // The third offer is the last step: another plain payout does not raise it.
  openFull(times(third));
  int cash = Cash();
  Game.Press("TipBox/Ad");
  Game.RunSeconds(1);
  Game.Press("Card/Leave without reward");
  Game.RunSeconds(AdSeconds);
  EXPECT_EQ(Cash(), cash);

  // Leaving the ad early paid nothing and left the box full, yet the offer has dropped back to the
  // first multiplier.
  Open("Home/TipBox/Button");
  Game.Expect("TipBox/AdButton", times(first));
  Game.Press("TipBox/Ad");
  // This call must not pay on top of the ad: the cash grows by the first multiplier alone, which
  // is the box's one cash times that number.
  TipBox::Get()->Logic().GetReward();  // while the ad runs
  Game.RunSeconds(AdSeconds);
  EXPECT_EQ(Cash(), cash + first);

  // With a free ad, the window offers no plain payout, and the press pays at once without the wait
  // for an ad. The multiplier is still the first, so the total gain since the cash was read is
  // twice that number.
  TipBox::Get()->Logic().IsFreeAd = true;
  openFull("Free");
  EXPECT_FALSE(Game.IsShown("TipBox/Plain"));
  Game.Press("TipBox/Ad");
  EXPECT_EQ(Cash(), cash + 2 * first);
  EXPECT_FALSE(TipBox::Get()->Logic().IsFreeAd);
}

TEST_F(BoxesTest, TheTipBoxUpdatesItsRewardWhenABoostEnds) {
  Game.Begin({.Fame = AllBoxesOpen});
  LetTimePass(Game, FillingTimes().Tips);
  // Four seconds outlast the 2.2 that Open waits, so the first text is read during the boost, and
  // the boost then ends while the window is open.
  GameLogic::Buff().ActivateBuff(BuffType::Boost, 4);
  Open("Home/TipBox/Button");
  auto told = [] { return ContextOf<TipBoxWindowContext>()->Rewards[0]->Value.Get(); };
  auto boosted = told();
  Game.RunSeconds(4);
  EXPECT_NE(told(), boosted);
  double seconds = Tables()->BalanceConfigDict.at(1).TipBoxRewardMultiply;
  // The text must follow the income without the boost, and the payout below must agree with it.
  EXPECT_EQ(told(),
            Item(ItemType::Coin, GameLogic::Cafe().YieldPerSecond(ItemType::Coin) * seconds).ToWithIconString());
  EXPECT_NEAR(GainOf("TipBox/Plain/Get", &CafeModel::Coin) / CoinIncome(), seconds, 0.01);
}

TEST_F(BoxesTest, AStoryBeginsOnlyWhenTheAdIsOver) {
  Game.Begin({.Fame = AllBoxesOpen});
  LetTimePass(Game, FillingTimes().Tips);
  Open("Home/TipBox/Button");
  OwnStory story;
  story.AddLine();
  // Forced and unlocked, the story is ready to begin without a press, so only the ad can hold it
  // back.
  DataContainer::Instance()->StoryInfoDict[StoryType::MainStory][story.Index].IsForceWatch = true;
  Saved::Stories()->AddUnlockedMainStoryIndex(story.Index);
  int cash = Cash();
  Game.Press("TipBox/Ad");
  // The cash is read as soon as the story plays: the ad must have paid by then.
  Game.RunUntil([] { return StoryManager::Instance()->IsPlayingStory(); });
  EXPECT_EQ(Cash(), cash + Tables()->Config.BoxAdMultiplier_1);
}

TEST_F(BoxesTest, BoxesDoNotFillInACafeThatSellsNothing) {
  // Without towers there is no income. The same ten hours fill both boxes once towers stand, as
  // the second half shows.
  Game.Begin({.Fame = AllBoxesOpen, .Towers = 0});
  Game.ComeBack(600min);
  for (auto button : {"Home/TipBox", "Home/SpeedBoostBox"}) EXPECT_FALSE(Game.IsShown(button)) << button;
  LateGame::AddTowers({});
  Game.RunSeconds(2);  // now they begin to fill
  Game.ComeBack(600min);
  for (auto button : {"Home/TipBox", "Home/SpeedBoostBox"}) EXPECT_TRUE(Game.IsShown(button)) << button;
}

TEST_F(BoxesTest, ABoughtAdRemovalLeadsToTheStoreroom) {
  Game.Begin({.Fame = AllBoxesOpen});
  Saved::Shop()->AddPurchaseCount(ProductId::Growth3);
  // The product is bought but still lies in storage, so the button must lead there and not to the
  // shop.
  Saved::Shop()->AddStorageProduct(ProductId::Growth3);
  Game.Press("Boxes/TipBox");
  Game.RunSeconds(0.5);
  Game.Press("TipBox/RemoveAd/Button");
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "ShopStorage");
}

TEST_F(BoxesTest, OnlyTheTipBoxOpensWhileItFills) {
  Game.Begin({.Fame = AllBoxesOpen});
  // Clicking the cheese box while it fills must open nothing, so Home stays on top.
  CheeseBox::Get()->OnClickObject();
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Home");
  Game.Press("Boxes/TipBox");
  Game.RunSeconds(0.5);
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "TipBox");
  EXPECT_FALSE(Game.IsShown("TipBox/Ad"));
  LetTimePass(Game, FillingTimes().Tips);
  EXPECT_TRUE(Game.IsShown("TipBox/Ad")) << "it has filled while its window was open";
}

TEST_F(BoxesTest, TheBandPlaysAcrossARestartUntilItsTimeIsUp) {
  Game.Begin({.Fame = AllBoxesOpen});
  auto isBandThere = [] { return SpeedBoostBox::Get()->Object().Find("Band")->IsActive(); };
  auto isSongHeard = [] {
    // Looks through all speakers in the scene, so it does not matter which of them plays the song.
    return std::ranges::any_of(Scenes::FindAll<Speaker>(), [](Speaker* speaker) {
      return speaker->IsPlaying() && speaker->Clip && speaker->Clip.Name() == "bgm_band_01";
    });
  };
  LetTimePass(Game, FillingTimes().Jazz);
  Open("Home/SpeedBoostBox/Button");
  Game.Press("SpeedBoostBox/AdButton/Button");
  Game.RunSeconds(AdSeconds);
  Game.Expect("SpeedBoostBox/Description", "They are playing! Tails are tapping.");
  Game.Shot("jazz_playing");
  EXPECT_TRUE(isSongHeard());
  // The first press silences the song and the second brings it back, which the checks after the
  // restart rely on.
  for (bool isChosen : {false, true}) {
    Game.Press("SpeedBoostBox/Switch");
    EXPECT_EQ(isSongHeard(), isChosen);
  }

  // The band has already played for some seconds, so less than a minute remains after this absence
  // and the 60 seconds below run past its end.
  Game.ComeBack(std::chrono::seconds(Tables()->Config.SpeedBoostBoxDuration) - 1min);
  EXPECT_TRUE(isBandThere() && isSongHeard());
  EXPECT_FALSE(Game.IsShown("Home/SpeedBoostBox"));
  Game.RunSeconds(60, 0.25);
  EXPECT_FALSE(isBandThere() || isSongHeard());
}

TEST_F(BoxesTest, TheCashierOpensFullAfterTheFirstRenovation) {
  Game.Begin({.Fame = AllBoxesOpen});
  auto cashier = [] { return Scenes::FindFirst<Cashier>(); };
  // The cashier exists before the renovation, but its counter is hidden.
  EXPECT_FALSE(cashier()->Object().Find("Counter")->IsActive());
  SceneControl::ChangeToCafeScene(0);
  Game.ReachHome();
  WorldMapPrestigeContext::Renovate(1);
  Game.ReachHome();
  ASSERT_EQ(SceneControl::CurrentCafeIndex(), 1) << "the game has moved to the renovated cafe";
  CameraManager::Instance()->Move(CameraAnchorType::Cashier, 0.1f);
  Game.Shot("cashier");
  // The bubble appears once this much cash lies in the drawer.
  constexpr int worthABubble = 10;
  auto& config = Tables()->Config;
  // The first round empties the drawer it opened with, the second the ten that have gathered
  // since.
  for (int gathered : {config.CashierMaxChargeCount, worthABubble}) {
    int cash = Cash();
    ASSERT_TRUE(BubbleOver(*cashier()));
    BubbleOver(*cashier())->OnClick();
    EXPECT_EQ(Cash(), cash + gathered);
    // Five minutes short of ten intervals, the tenth cash is still missing and no bubble may show;
    // the next five minutes complete it.
    LetTimePass(Game, std::chrono::seconds(worthABubble * config.CashierGetCashIntervalSeconds) - 5min);
    EXPECT_FALSE(BubbleOver(*cashier()));
    LetTimePass(Game, 5min);
  }
}

TEST_F(BoxesTest, UpgradingTheTruckAlwaysTakesTwoPresses) {
  Game.Begin({.Fame = AllBoxesOpen});
  Game.RunSeconds(1);
  EXPECT_TRUE(BubbleOver(*PaidCheeseTower::Get())) << "it advertises itself";
  ReceiveCheeseTruck();
  int price = Tables()->PaidCheeseTowerLevelDict.at(1).LevelUpGemCost;
  Item::AddItem(Item(ItemType::Gem, price));
  // The gems missing from 9999 stand in for the balance: whatever is spent raises this number by
  // the same amount.
  auto lacking = Item::NeedItem(Item(ItemType::Gem, 9999))->Amount;
  auto open = [&] {
    Game.ReachHome();
    PaidCheeseTower::Get()->OnClickObject();
    Game.RunSeconds(1);
  };
  open();
  // The first press only shows what the upgrade would bring. Opening the window again forgets it,
  // so the loop below needs two presses once more: the level stays 1 after the first and is 2
  // after the second.
  Game.Press("PaidCheeseTower/LevelUp");
  Game.Expect("PaidCheeseTower/Efficiency", "141%");
  Game.Shot("truck_level_up");
  open();
  EXPECT_FALSE(BubbleOver(*PaidCheeseTower::Get()));
  for (int level : {1, 2}) {
    Game.Press("PaidCheeseTower/LevelUp");
    EXPECT_EQ(Saved::Towers()->PaidCheeseTowerLevel, level);
  }
  // The price was taken once, although the button was pressed three times.
  EXPECT_EQ(Item::NeedItem(Item(ItemType::Gem, 9999))->Amount, lacking + price);
}

TEST_F(BoxesTest, TheTruckWindowUpdatesWhileTheTruckFills) {
  Game.Begin({.Fame = AllBoxesOpen});
  ReceiveCheeseTruck();
  Game.ReachHome();
  PaidCheeseTower::Get()->OnClickObject();
  Game.RunSeconds(1);
  auto panel = ContextOf<PaidCheeseTowerWindowContext>();
  EXPECT_FALSE(panel->IsRewardGrantable.Get());
  // The window stays open meanwhile, so the same context has to notice that the truck can be
  // unloaded.
  LetTimePass(Game, FillingTimes().SomeOnTruck);
  EXPECT_TRUE(panel->IsRewardGrantable.Get());
}

TEST_F(BoxesTest, TheTruckWarnsInAnEarlierCafeUntilSwitchedOffForTheDay) {
  Game.Begin({.Fame = AllBoxesOpen});
  ReceiveCheeseTruck();
  // A second cafe in the save makes the current one an earlier cafe.
  Saved::Cafes()->CafeModelDict.Add(std::make_shared<CafeModel>(2));
  // Loads the truck, tries to collect and tells whether the warning came up. Without a warning,
  // the press on Get goes through.
  auto warns = [&] {
    Game.ReachHome();
    PaidCheeseTower::Get()->RefreshAndApplyTowerState();
    LetTimePass(Game, FillingTimes().SomeOnTruck);
    PaidCheeseTower::Get()->OnClickObject();
    Game.RunSeconds(1);
    Game.Press("PaidCheeseTower/Get");
    return Game.IsShown("PaidCheeseTower/Warning");
  };
  EXPECT_FALSE(warns()) << "the truck cannot unload in a cafe without a resting place";
  int restingPlace = FirstTowerOfKind(DataTable::TowerType::Rest);
  // The warning depends on a resting place in the later cafe, so this tower is what makes it
  // appear.
  Saved::Towers()->AddTower(FirstSeatOfCafe(2), *DataContainer::Instance()->GetBuildOrder(2, restingPlace, 0));
  ASSERT_TRUE(warns());
  Game.Press("PaidCheeseTower/Warning/Switch");
  Game.Shot("truck_warning");
  Game.Press("PaidCheeseTower/Warning/Confirm");
  EXPECT_FALSE(GameLogic::PaidCheeseTower().IsCollectable());
  EXPECT_FALSE(warns());
  // The added cafe must be out of the save before the restart reads it.
  Saved::Cafes()->CafeModelDict.Remove(2);
  Cafe().AddCoin(BigNumber(1, 0));  // saves the cafes
  Game.ComeBack(24h);
  EXPECT_EQ(Preferences::GetInt("IGNORE_PAID_CHEESE_TOWER_WARN"), 0);
}

// A song or an ad may end at any moment, even while the next cafe is loading.
TEST_F(BoxesTest, DestroyedBoxesIgnoreEvents) {
  Game.Begin({.Fame = AllBoxesOpen});
  LetTimePass(Game, FillingTimes().Cheese);
  auto jukebox = SpeedBoostBox::Get();
  auto magician = CheeseBox::Get();
  ASSERT_TRUE(magician->IsFull);
  // Both pointers are kept and used after the objects are destroyed. The casts give the list one
  // common type.
  for (FloorBox* box : {static_cast<FloorBox*>(jukebox), static_cast<FloorBox*>(magician)}) box->Object().Destroy();
  GameLogic::Buff().ActivateBuff(BuffType::Jazz, 5);
  magician->Logic().GetReward();
  // The payout emptied the logic, but the destroyed box must not react, so its own flag keeps the
  // old value.
  EXPECT_TRUE(magician->IsFull);
  Game.RunSeconds(1);
}

TEST_F(BoxesTest, TheSimulatedPlayerEmptiesAllBoxes) {
  Game.Begin({.Fame = AllBoxesOpen});
  LetTimePass(Game, FillingTimes().Jazz);
  // Being back at Home is part of the goal, so the player must also close the windows it opened.
  SimulatedPlayer(Game, {"BoxesHabit"}).PlayUntil([] {
    return !TipBox::Get()->IsFull && !CheeseBox::Get()->IsFull && !SpeedBoostBox::Get()->IsFull &&
           UINavigation::IsCurrent(WindowName::Home);
  });
}

}  // namespace
