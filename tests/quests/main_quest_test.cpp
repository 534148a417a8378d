/*
 * Drives the main quests through the save models, QuestManager and the quest bar, whose shared
 * MainQuestContext shows the current quest and collects its reward. The first test plays a whole
 * cafe with a simulated player; the others begin a late game, write quest indexes and collected
 * flags into the save, and let the game catch up by running, restarting or initialising the
 * manager. They then compare the bar, the screen and the balances, mostly to see that a reward is
 * paid once and that the bar leads to the right cafe.
 */
#include <gtest/gtest.h>

#include "game/app/scenes/scene_control.h"
#include "game/cafe/boxes/cheese_box.h"
#include "game/cafe/boxes/tip_box.h"
#include "game/logic/floor/grown_floor.h"
#include "game/logic/game_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/quests/quest_on_show.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/ui/windows/home/main_quest_context.h"
#include "game/ui/windows/home/tower_upgrade_button_context.h"
#include "game/ui/windows/world/world_map_prestige_context.h"
#include "game/ui/windows/world/world_map_window_context.h"
#include "game/ui/windows/world/world_window_context.h"
#include "tests/balance.h"
#include "tests/fame_for.h"
#include "tests/floor/later_cafe.h"
#include "tests/simulated_player.h"

namespace {
// A rich player completes the quests of the first cafe one by one.
TEST(MainQuestTest, EachQuestOfTheFirstCafeCanBeDoneAndPaysOnce) {
  // Play counts in minutes, so a decision is one second of play. The variable waited counts turns
  // of the inner loop, which gives each quest at most 300 turns, about five minutes.
  constexpr double patience = 5 * 60, decision = 1 / 60.;
  TestGame game;
  game.Boot();
  SimulatedPlayer player(game);
  auto quests = QuestManager::Instance();
  while (!quests->MainQuest()) player.Play(decision);
  auto resources = Saved::Resources();
  auto cafe = Saved::CurrentCafe();
  cafe->AddCoin({1, 9});
  cafe->MouseCoin = {1, 9};
  auto& second = DataContainer::Instance()->CafeDict.at(1);
  std::set<std::string> towers;
  for (auto& [order, quest] : DataContainer::Instance()->MainQuestDict.at(0)) {
    SCOPED_TRACE(fmt::format("quest {}: {}", order, EnumName(quest.QuestType)));
    auto bar = MainQuestContext::Shared();
    // Comparing addresses shows that collecting the previous reward moved on by exactly one quest
    // in table order, without skipping or repeating one.
    ASSERT_EQ(quests->MainQuest(), &quest);
    if (quest.QuestType == MainQuestType::BuildTower)
      EXPECT_TRUE(towers.insert(bar->Title.Get()).second) << bar->Title.Get() << " stands already";
    resources->Cash =
        quest.QuestType == MainQuestType::OpenCafe ? second.UnlockPrice : 0;  // more would open the next cafe
    for (double waited = 0; !quests->IsMainQuestCompleted(); waited++) {
      ASSERT_LT(waited, patience) << bar->Title.Get() << " " << bar->Description.Get();
      // While the quest is open, a full bar would mean that the slider and the completion check
      // measure different things. Quests to build a tower are left out, as their bar may be full
      // before the tower is placed.
      if (quest.QuestType != MainQuestType::BuildTower && bar->HasMainQuestSlider.Get())
        ASSERT_LT(bar->MainQuestSlider.Get(), 1) << "the bar counts something else";
      if (quest.QuestType == MainQuestType::OpenCafe)
        for (auto& next : ContextOf<WorldWindowContext>()->WorldCafes) {
          next->Refresh();
          next->PurchaseCafe();
        }
      if (quest.QuestType == MainQuestType::UpgradeTower && game.IsShown("Home/UpgradeButton/Button"))
        HomePartOf<TowerUpgradeButtonContext>()->UpgradeTower();  // before the player serves the next guest
      // The purchase or upgrade above may just have completed the quest. Then no further second is
      // played, and the loop ends on its own condition.
      if (!quests->IsMainQuestCompleted()) player.Play(decision);
    }
    if (bar->HasMainQuestSlider.Get()) EXPECT_EQ(bar->MainQuestSlider.Get(), 1);

    // The balances are read after completion and before collecting, so that the difference is the
    // reward alone. Rewards of other types have no entry in the map and are skipped; several
    // rewards of one type add up.
    std::map<ItemType, int> before = {{ItemType::Cash, resources->Cash}, {ItemType::Gem, resources->Gem()}};
    bar->CollectMainQuestItem();
    for (auto& reward : quest.Rewards)
      if (auto amount = before.find(reward.ItemType); amount != before.end()) amount->second += int(reward.Amount);
    EXPECT_EQ(resources->Cash, before[ItemType::Cash]);
    EXPECT_EQ(resources->Gem(), before[ItemType::Gem]);
  }
  EXPECT_FALSE(quests->MainQuest()) << "it was the last one";
  // With no main quest left, collecting again must do nothing. The game then runs on to save and
  // boots an hour later, so the finished state has to come from the save and not from the old
  // manager.
  MainQuestContext::Shared()->CollectMainQuestItem();  // a second tap on the last one
  game.RunSeconds(1);                                  // saved
  game.Boot(std::chrono::hours(1));
  game.RunSeconds(9);  // up to the title
  EXPECT_FALSE(QuestManager::Instance()->MainQuest());
}

// The fourth cafe asks for a cream churn in the second one.
TEST(MainQuestTest, AQuestThatIsDoneInAnotherCafeShowsTheWayThereAndBack) {
  // Quest 4022 is current in the cafe with index 3, but its tower belongs to the cafe with index
  // 1, where the player stands. The bar must keep to the local quests at first, and point to the
  // churn only after the second cafe has finished its own.
  constexpr int second = 1, fourth = 3, churnQuest = 4022, lastOfSecond = 1027, cream = 10006, seat = 1199;
  LateGame game;
  game.Begin({.Fame = 10000});
  Saved::Cafes()->PurchaseCafe(fourth);
  Saved::Quests()->SetMainQuestIndex(churnQuest, fourth);
  Saved::CurrentCafe()->ResetCoin();
  game.RunSeconds(0.5);
  EXPECT_NE(QuestOnShow::Get(), QuestOnShow::FromElsewhere())
      << "there is no room for the tower yet, so the cafe's own quests go on";
  EXPECT_FALSE(game.IsShown("Home/Facility/Badge")) << "nothing is affordable";
  Saved::Quests()->SetMainQuestIndex(lastOfSecond);
  Saved::Quests()->SetMainQuestCollected(true);
  Saved::CurrentCafe()->ResetCoin();
  // The index and the collected flag were written straight into the save, so the manager is
  // initialised again before the bar is read.
  QuestManager::Instance()->Initialize();
  game.RunSeconds(0.5);
  game.Shot("quest_from_elsewhere");
  game.Expect("Home/MainQuest/Guide", "Set up:  Cream churn");
  EXPECT_TRUE(game.IsShown("Home/Facility/Badge")) << "the quest asks for it";
  game.Press("Home/MainQuest/Guide");
  game.RunSeconds(1);
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Construct));
  game.Shot("quest_from_elsewhere_build");
  game.PressBack();
  game.ReachHome();

  // The tower goes straight into the save, because the coins were reset and it could not be
  // bought. From then on the bar has to lead back to the cafe that holds the reward.
  Saved::Towers()->AddTower(seat, *DataContainer::Instance()->GetBuildOrder(second, cream, 0));
  game.RunSeconds(0.5);
  EXPECT_TRUE(game.IsShown("Home/MainQuest/Elsewhere")) << "the reward waits in the other cafe";
}

// A renovation resets the levels of all towers, but not the reward for a level that was reached.
TEST(MainQuestTest, ACompletedQuestStaysCompletedAfterARenovation) {
  LateGame game;
  game.Begin({.Fame = 10000});
  auto quests = QuestManager::Instance();
  auto& ofCafe = DataContainer::Instance()->MainQuestDict.at(1);
  // The result is a copy of the first upgrade quest of the cafe, so its rewards can still be read
  // after the restart further down.
  auto quest = std::ranges::find_if(ofCafe, [](auto& entry) {
                 return entry.second.QuestType == MainQuestType::UpgradeTower;
               })->second;
  quests->StartMainQuest(quest.QuestIndex);
  // Every tower of the cafe is levelled, which spares the test from looking up the one the quest
  // asks for.
  for (auto& tower : Saved::Towers()->TowerModelDict)
    if (tower.CafeIndex == 1) Saved::Towers()->LevelUpTower(tower.Seat, 50);
  ASSERT_TRUE(quests->IsMainQuestCompleted());

  // The renovation comes before the restart on purpose: afterwards neither the tower levels nor
  // the memory of the old manager can show that the quest was done, only what was saved about it.
  WorldMapPrestigeContext::Renovate(1);
  game.RunSeconds(3);
  game.Restart();
  EXPECT_TRUE(QuestManager::Instance()->IsMainQuestCompleted());
  EXPECT_EQ(MainQuestContext::Shared()->MainQuestSlider.Get(), 1);
  int cash = Saved::Resources()->Cash;
  MainQuestContext::Shared()->CollectMainQuestItem();
  EXPECT_EQ(Saved::Resources()->Cash, cash + quest.Rewards.at(0).Amount);
}

// The quest is left uncollected in the save, and the restart alone pays its gems. Going to the
// cafe with index 0 and collecting there by hand must leave the balance at the same sum, gems plus
// one reward.
TEST(MainQuestTest, OpeningACafePaysOnceEvenIfThePlayerGoesThereAtOnce) {
  constexpr int openTheBakery = 23;
  LateGame game;
  game.Begin();
  Saved::Quests()->SetMainQuestIndex(openTheBakery, 0);
  Saved::Quests()->SetMainQuestCollected(false, 0);
  int gems = Saved::Resources()->Gem();
  auto reward = Tables()->GetMainQuest(openTheBakery)->Rewards.at(0).Amount;
  game.Restart();
  EXPECT_EQ(Saved::Resources()->Gem(), gems + reward);
  SceneControl::ChangeToCafeScene(0);
  game.ReachHome();
  MainQuestContext::Shared()->CollectMainQuestItem();
  EXPECT_EQ(Saved::Resources()->Gem(), gems + reward);
}

TEST(MainQuestTest, TheGemsForANewCafeWaitForTheEndOfItsFirstStory) {
  constexpr int openTheBakery = 23, bakery = 1, bakeryIsOpen = 700;
  LateGame game;
  game.Begin();
  Saved::Quests()->SetMainQuestIndex(openTheBakery, 0);
  Saved::Quests()->SetMainQuestCollected(false, 0);
  // Taking back the mark lets the story play again after the boot. The wait below ends only once
  // it is playing, so the check that nothing is collected yet falls in the middle of the story.
  Saved::Stories()->RemoveWatchedMainStoryIndex(bakery, bakeryIsOpen);
  game.Boot();
  SimulatedPlayer(game).PlayUntil(
      [] { return StoryManager::HasInstance() && StoryManager::Instance()->IsPlaying(bakeryIsOpen); });
  EXPECT_FALSE(game.IsShown("Overlay/Collectee"));
  StoryManager::Instance()->KillStory(false, false);
  game.RunSeconds(2);
  EXPECT_TRUE(game.IsShown("Overlay/Collectee"));
}

TEST(MainQuestTest, CountsCoinsInTheUnitOfThePrice) {
  constexpr int secondMilk = 1034;
  LateGame game;
  game.Begin({.Fame = 5000});
  QuestManager::Instance()->StartMainQuest(secondMilk);
  auto quest = QuestManager::Instance()->MainQuest();
  auto order = DataContainer::Instance()->GetBuildOrder(quest->Condition_0, quest->Condition_1, quest->Condition_2);
  auto price = order->BuildCost().ToString();
  // The expected texts below rest on a price in the unit c, so a change in the tables stops the
  // test here instead of failing in each case.
  ASSERT_TRUE(price.ends_with("c"));
  // Amounts are cut, not rounded: 4.989 of unit 3 reads 4.9c rather than 5.0c, and 12.5 reads 12c.
  // An amount of 999 in unit 2 keeps its own letter and reads 999b. Coins beyond the price are
  // capped, so twice the price reads like the price itself.
  for (auto [coins, text] : {std::pair(BigNumber(4.989, 3), std::string("4.9c")),
                             {{12.5, 3}, "12c"},
                             {{999, 2}, "999b"},
                             {order->BuildCost() * 2, price}}) {
    Saved::CurrentCafe()->Coin = coins;
    MainQuestContext::Shared()->RefreshMainQuest();
    EXPECT_EQ(MainQuestContext::Shared()->Description.Get(), text + "/" + price);
  }
}

TEST(MainQuestTest, AQuestAboutABoxFillsItEvenIfItWasJustEmptied) {
  constexpr int beforeTipBox = 1008, beforeCheeseBox = 1012;
  LateGame game;
  game.Begin({.Fame = FameFor(ContentType::SpeedBoostBox)});
  // Completes and collects the quest before the one about the box, so that the box quest becomes
  // current in the same way as in play.
  auto collect = [&](int quest) {
    QuestManager::Instance()->StartMainQuest(quest);
    QuestManager::Instance()->ForceCompleteMainQuest();
    MainQuestContext::Shared()->CollectMainQuestItem();
  };
  for (auto [quest, box] : {std::pair<int, RewardBox*>(beforeTipBox, TipBox::Get()),
                            std::pair<int, RewardBox*>(beforeCheeseBox, CheeseBox::Get())}) {
    // Filling and emptying the box first puts it in the worst state for the coming quest. The
    // assertion makes sure that a full box afterwards is the work of the quest.
    box->Logic().ForceFill();
    box->Logic().GetReward();
    ASSERT_FALSE(box->IsFull);
    collect(quest);
    EXPECT_TRUE(box->IsFull) << quest;
    box->Logic().GetReward();
    EXPECT_TRUE(QuestManager::Instance()->IsMainQuestCompleted());
  }
  // The quest of the cheese box is completed but not collected, so it is still current when the
  // game loads again. Loading it must not fill the box a second time.
  game.Restart();
  EXPECT_FALSE(CheeseBox::Get()->IsFull) << "only once";
}

TEST(MainQuestTest, AQuestForATowerInAnOlderCafeNamesThatCafeAndLeadsThere) {
  // Cafe indexes start at 0 while the titles count from 1, so the bakery with index 1 appears as
  // Cafe 2.
  constexpr int bakery = 1, harbour = 3, creamBarrelOfBakery = 4022;
  LateGame game;
  game.Begin({.Towers = 99});
  Saved::CurrentCafe()->SetTerrainStage(1);
  EnterCafe(game, harbour);
  QuestManager::Instance()->StartMainQuest(creamBarrelOfBakery);
  EXPECT_TRUE(MainQuestContext::Shared()->Title.Get().ends_with("Cream churn, Cafe 2"));
  game.Shot("quest_of_older_cafe");

  game.Press("Home/MainQuest/Guide");
  // The guide has to open the map with the right cafe already chosen, so that the player only
  // needs to press the button to move.
  game.RunUntil([] { return ContextOf<WorldMapWindowContext>()->CafeIndex.Get() == bakery; });
  game.RunSeconds(1);
  game.Reach("WorldMap/Panel/Move");
  game.RunUntil([] { return SceneControl::CurrentCafeIndex() == bakery; });
  game.ReachHome();
  // The towers are added while the player is in the bakery. Back in the harbour, the quest must
  // count them although they stand in another cafe.
  game.AddTowers({.Towers = 99});
  SceneControl::ChangeToCafeScene(harbour);
  game.ReachHome();
  EXPECT_TRUE(QuestManager::Instance()->IsMainQuestCompleted());
}

// After the last quest, the bar suggests the next tower, or a due renovation if the tower cannot be paid yet.
TEST(MainQuestTest, TheSuggestedTowerStaysWhenItsCoinsAreSpent) {
  constexpr int lastOfBakery = 1027, parlour = 2;
  LateGame game;
  game.Begin({.Fame = 4000, .Towers = 99});
  Saved::Cafes()->PurchaseCafe(parlour);
  Saved::Quests()->SetMainQuestIndex(lastOfBakery);
  Saved::Quests()->SetMainQuestCollected(true);
  Saved::CurrentCafe()->SetTerrainStage(1);
  auto next = GrownFloor::NextTower(1);
  // A tower may depend on a recipe; zero means that it needs none. It is unlocked here so that a
  // missing recipe cannot keep the tower from being suggested.
  if (next->UnlockRecipe) Saved::Recipes()->UnlockRecipe(next->UnlockRecipe);
  // The coins are exactly the price, so subtracting it later leaves nothing. The suggestion must
  // not change with the balance, until the medal makes a renovation due.
  Saved::CurrentCafe()->Coin = next->BuildCost();
  QuestManager::Instance()->Initialize();
  game.RunSeconds(0.5);
  game.Expect("Home/MainQuest/Guide", "Set up:  Lemon press");

  Saved::CurrentCafe()->SubtractCoin(next->BuildCost());
  game.RunSeconds(0.5);
  game.Expect("Home/MainQuest/Guide", "Set up:  Lemon press");
  game.Shot("goal_without_coins");
  Saved::CurrentCafe()->AddFame(4000);  // the gold medal
  game.RunSeconds(0.5);
  game.ReachHome();
  game.Expect("Home/Renovation", "Renovate Cafe 2");
  EXPECT_FALSE(game.IsShown("Home/MainQuest/Elsewhere") || game.IsShown("Home/MainQuest/Guide"));
}

TEST(MainQuestTest, AfterTheLastQuestTheBarLeadsToACafeWithQuests) {
  constexpr int bakery = 1, lastOfRainStreet = 23, lastOfBakery = 1027;
  LateGame game;
  game.Begin();
  // The last quest of the cafe with index 0 is marked as collected, which leaves that cafe without
  // quests while the bakery still has some. The bar there must offer the way to the bakery, and in
  // the bakery the usual guide again.
  Saved::Quests()->SetMainQuestIndex(lastOfRainStreet, 0);
  Saved::Quests()->SetMainQuestCollected(true, 0);
  SceneControl::ChangeToCafeScene(0);
  game.ReachHome();
  game.Expect("Home/MainQuest/Elsewhere", "More quests: Cafe 2");
  game.Shot("quests_elsewhere");

  game.Press("Home/MainQuest/Elsewhere");
  game.RunUntil([] { return ContextOf<WorldMapWindowContext>()->CafeIndex.Get() == bakery; });
  game.RunSeconds(1);
  game.Reach("WorldMap/Panel/Move");
  game.ReachHome();
  EXPECT_TRUE(game.IsShown("Home/MainQuest/Guide"));
  EXPECT_FALSE(game.IsShown("Home/MainQuest/Elsewhere"));
  QuestManager::Instance()->StartMainQuest(lastOfBakery);
  EXPECT_EQ(MainQuestContext::Shared()->Title.Get(), "Open Cafe 3");
}

}  // namespace
