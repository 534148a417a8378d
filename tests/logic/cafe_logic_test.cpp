/*
 * Checks the rules of a cafe's progress: what each medal and fame value unlocks, how the level
 * condition for a renovation grows, and what a renovation resets, keeps and pays. The tests change
 * the save models directly and then ask the logic, which has to reflect the change at once.
 * Expected values come from the data tables, or from settings that the test overwrites first.
 */
#include "game/logic/cafe_logic.h"

#include <gtest/gtest.h>

#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "tests/rule_test.h"

namespace {

struct CafeLogicTest : RuleTest {};

TEST_F(CafeLogicTest, ShowsWhichFeaturesEachMedalUnlocks) {
  auto& cafes = GameLogic::Cafe();
  EXPECT_FALSE(cafes.IsFameReached(1, 0)) << "the cafe is not open";
  Saved::Cafes()->PurchaseCafe(1);
  auto cafe = Saved::Cafes()->CafeModelDict.Find(1);
  auto& medals = DataContainer::Instance()->FameDict.at(1).RequireFames;
  // One fame short of the first medal. Index 0 stands for no medal yet, and the next point of fame
  // raises it to 1.
  cafe->AddFame(medals[0] - 1);
  EXPECT_EQ(cafes.CurrentMedalIndex(1), 0);
  cafe->AddFame(1);
  EXPECT_EQ(cafes.CurrentMedalIndex(1), 1);
  auto contents = cafes.GetUnlockableContentTypesByMedalIndex(1);
  for (int medal : {0, 1})
    for (auto content : contents.at(medal)) {
      int fame = DataContainer::Instance()->ContentUnlockDict.at(content).RoadMapFame;
      // A feature whose fame equals that of the first medal belongs to index 1. Under index 0
      // stand those that need less.
      EXPECT_EQ(fame >= medals[0], medal == 1)
          << EnumName(content) << ": a feature that unlocks with a medal is listed after it";
    }
  EXPECT_EQ(cafes.GetUnlockableCatIndicesByMedalIndex(1)[1], (std::vector{20000, 20001}));
  // Adds the difference to the present fame, which lands exactly one short of what the story
  // needs.
  cafe->AddFame(cafes.GetRequiredFameForCatStory(1, 20000) - 1 - cafe->Fame);
  EXPECT_FALSE(cafes.IsCatStoryUnlockable(20000));
  cafe->AddFame(1);
  EXPECT_TRUE(cafes.IsCatStoryUnlockable(20000));
}

// Measures the required level after each of three towers and once more after ten renovations. The
// values have to rise strictly from one measurement to the next.
TEST_F(CafeLogicTest, AnotherRenovationAsksForMoreWhereMoreIsEarned) {
  constexpr int cafe = 1, seat = 1100;
  auto& cafes = GameLogic::Cafe();
  Saved::Cafes()->PurchaseCafe(cafe);
  std::vector<int> levels;
  auto build = [&](int tower) {
    Saved::Towers()->AddTower(seat + tower, *DataContainer::Instance()->GetBuildOrder(cafe, tower, 0));
    levels.push_back(cafes.CalculatePrestigeLevelCondition(cafe));
  };
  for (int tower : {10000, 10001, 10002}) build(tower);
  for (int count = 0; count < 10; count++) Saved::Cafes()->CafeModelDict.Find(cafe)->AddPrestigeCount();
  levels.push_back(cafes.CalculatePrestigeLevelCondition(cafe));
  // Looks for a neighbouring pair in which the left value is not smaller. Finding none proves the
  // strict rise, so 10, 20, 20 would fail.
  EXPECT_EQ(std::ranges::adjacent_find(levels, std::greater_equal()), levels.end()) << testing::PrintToString(levels);
}

TEST_F(CafeLogicTest, ARenovationResetsTheCafeAndPaysForItsLevels) {
  constexpr int cafe = 1, firstTokens = 100, most = 2000, seat = 1100;
  // These rates replace those of the tables, so the token amounts below can be worked out from
  // this test alone.
  auto& config = DataContainer::Instance()->Config;
  config.FirstPrestigeTokenAmount = firstTokens;
  config.PrestigeTokenMaxCount = most;
  config.PrestigeTokenPerTotalLevelRate_Ad = 20;
  config.PrestigeTokenPerTotalLevelRate_Gem = 50;
  DataContainer::Instance()->CafeDict.at(cafe).PrestigeTokenPerTotalLevelRate = 10;
  auto towers = Saved::Towers();
  auto resources = Saved::Resources();
  towers->AddTower(0, *DataContainer::Instance()->GetBuildOrder(0, 10000, 0));
  towers->LevelUpTower(0, 1);
  Saved::Cafes()->PurchaseCafe(cafe);
  // Brings the tower to level 1300 in each round: a new one starts at level 1, and a renovation
  // takes it back to 1 without removing it, so 1299 more levels fit both cases.
  auto grow = [&] {
    if (!towers->GetTowerModel(seat)) towers->AddTower(seat, *DataContainer::Instance()->GetBuildOrder(cafe, 10000, 0));
    towers->LevelUpTower(seat, 1299);
    towers->AddWorker(seat);
    Saved::Cafes()->CafeModelDict.Find(cafe)->AddCoin({5, 0});
  };
  grow();
  // The player already holds the maximum, and the first renovation still pays its fixed 100
  // tokens, which makes 2100.
  resources->AddPrestigeToken(most);
  auto& coldBrew = GameLogic::GetDutchTowerLogic(cafe);
  coldBrew.AddTimerPassedSeconds(2 * 3600);
  GameLogic::Cafe().DoPrestige(cafe, true, true);
  auto renovated = Saved::Cafes()->CafeModelDict.Find(cafe);
  EXPECT_EQ(renovated->PrestigeCount, 1);
  EXPECT_EQ(renovated->Coin, BigNumber());
  EXPECT_FALSE(coldBrew.IsCollectable()) << "its coins go, too";
  EXPECT_GE(resources->Cash, 4) << "its cash does not";
  EXPECT_EQ(towers->GetTowerModel(seat)->Level, 1);
  EXPECT_EQ(towers->GetTowerModel(seat)->WorkerCount, 1);
  EXPECT_GT(towers->GetTowerModel(0)->Level, 1) << "the first cafe stays";
  EXPECT_EQ(resources->PrestigeToken, most + firstTokens) << "whatever the player holds";
  for (int skin : {10014, 100000, 200000}) EXPECT_EQ(resources->SkinDict[skin], 1);
  // The names of the badges end in the index of the renovated cafe, so the first cafe must have
  // none.
  for (std::string badge : {"RED_DOT_FIRST_PRESTIGE_FITTING_ROOM_", "RED_DOT_FIRST_PRESTIGE_INTERIOR_"}) {
    EXPECT_EQ(Preferences::GetInt(badge + "1"), 1);
    EXPECT_FALSE(Preferences::Has(badge + "0"));
  }

  resources->SkinDict.erase(100000);  // as if this skin had been added in an update

  // 10 % of 1300 levels; 20 % more for an ad and half as much again for gems, unless the limit is near.
  struct Case {
    int Held;
    bool WithAd, WithGem;
    int Tokens;
  };
  // The base is 130 tokens. Holding 1950 leaves room for 50, so the base is cut and the extras
  // fall away. Holding 1860 leaves room for 140, so the base fits and the extras may pass the
  // limit: 210 tokens lead to 2070. With the ad alone, 150 are paid.
  for (auto [held, withAd, withGem, tokens] :
       {Case{most, true, true, 0}, {most - 50, true, true, 50}, {most - 140, true, true, 210}, {0, true, false, 150}}) {
    SCOPED_TRACE(held);
    grow();
    // The difference may be negative, and sets the tokens to exactly what this case needs.
    resources->AddPrestigeToken(held - resources->PrestigeToken);
    auto rewards = GameLogic::Cafe().DoPrestige(cafe, withAd, withGem);
    // The tokens come last in the list of rewards, even when their amount is zero.
    EXPECT_EQ(rewards.back(), Item(ItemType::PrestigeToken, tokens));
    EXPECT_EQ(resources->PrestigeToken, held + tokens);
    for (int skin : {10014, 100000, 200000}) EXPECT_EQ(resources->SkinDict[skin], 1);
  }
}

}  // namespace
