/*
 * Checks when a story may play. Some tests ask StoryConditions about a save that LateGame has set
 * up, some search the unlock table for what is certain to come first, and some run the game to see
 * what plays or waits. TaleTest serves the table: Before lists the direct predecessors of a story
 * and ComesAfter follows them back. The tests write straight into the shared save and tables, so
 * several then restart the game or call the story trigger to make it look again.
 */
#include "game/progression/story/story_conditions.h"

#include <gtest/gtest.h>

#include "game/app/scenes/scene_control.h"
#include "game/cafe/scenery/color_controller.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/save_data_container.h"
#include "tests/errors_fail.h"
#include "tests/late_game.h"
#include "tests/rule_test.h"
#include "tests/simulated_player.h"
#include "tests/story/own_story.h"

namespace {

constexpr int Bakery = 1;

// Fills in just the fields that the tests vary. A parameter that a test leaves out is asked as 0,
// and the cafe is the bakery unless named.
bool IsMet(StoryConditionType type, int first = 0, int second = 0, int cafe = Bakery) {
  return StoryConditions::IsMet(
      {.CafeId = cafe, .ConditionType = type, .ConditionParam_0 = first, .ConditionParam_1 = second});
}

// So a story that was missed, or came with an update, still plays.
TEST(StoryConditionsTest, ConditionsFollowTheSave) {
  LateGame game;
  game.Begin({.Fame = 3000, .Towers = 8});
  EXPECT_TRUE(IsMet(StoryConditionType::FirstVisit));
  EXPECT_FALSE(IsMet(StoryConditionType::FirstVisit, 0, 0, 2)) << "it is not open yet";
  EXPECT_TRUE(IsMet(StoryConditionType::ReachFame, 3000));
  EXPECT_FALSE(IsMet(StoryConditionType::ReachFame, 3001));
  // The second parameter makes the demand stricter: with 0 the tower alone is enough, while with 5
  // this save falls short.
  EXPECT_TRUE(IsMet(StoryConditionType::BuildTower, TowerId::Water));
  EXPECT_FALSE(IsMet(StoryConditionType::BuildTower, TowerId::Water, 5));
  EXPECT_TRUE(IsMet(StoryConditionType::MainStoryEnd, StoryId::SecondCafe));
  EXPECT_FALSE(IsMet(StoryConditionType::CatStoryEnd, 20000, 100));
  EXPECT_FALSE(IsMet(StoryConditionType::HardCoded));

  // One renovation, added by hand between the questions, turns the answer for 1 but not for 2.
  EXPECT_FALSE(IsMet(StoryConditionType::Renovation, 1));
  Saved::Cafes()->CafeModelDict.Find(Bakery)->AddPrestigeCount();
  EXPECT_TRUE(IsMet(StoryConditionType::Renovation, 1));
  EXPECT_FALSE(IsMet(StoryConditionType::Renovation, 2));

  // The story counts as watched from this moment, so no day has passed at the first question. The
  // restart comes 24 hours later, which is enough for 1 day and too little for 2.
  StoryConditions::NoteWatched(StoryId::SecondCafe);
  EXPECT_FALSE(IsMet(StoryConditionType::LaterDay, StoryId::SecondCafe, 1));
  game.Restart(std::chrono::hours(24));
  EXPECT_TRUE(IsMet(StoryConditionType::LaterDay, StoryId::SecondCafe, 1));
  EXPECT_FALSE(IsMet(StoryConditionType::LaterDay, StoryId::SecondCafe, 2));
}

// Main stories go by the number of their first line, those of cats by their card.
struct TaleTest : RuleTest {
  // Collects what must have happened before a story: both After columns, the first parameter where
  // the condition itself names a story, and for a cat the card before, so 2000402 gives 2000401.
  // Unused columns stay in the list as 0. A number without a row gives an empty list, which ends
  // the search in ComesAfter.
  std::vector<int> Before(int storyOrCard) const {
    std::vector<int> before;
    for (auto& [type, conditions] : DataContainer::Instance()->StoryUnlockConditionDict) {
      for (auto& [key, condition] : conditions) {
        if ((type == StoryType::MainStory ? condition.StoryIndex : condition.CatBookIndex) != storyOrCard) continue;
        before = {condition.After_0, condition.After_1};
        if (condition.ConditionType == StoryConditionType::MainStoryEnd ||
            condition.ConditionType == StoryConditionType::LaterDay)
          before.push_back(condition.ConditionParam_0);
        if (type == StoryType::CatStory) before.push_back(storyOrCard - 1);
      }
    }
    return before;
  }
  // Searches backwards, depth first, and stops at the first path that leads to the earlier story.
  // Zeros are skipped because they name no story. Visited stories are not remembered, so the
  // search ends only if the table has no circles.
  bool ComesAfter(int later, int earlier) const {
    return std::ranges::any_of(Before(later), [=, this](int before) {
      return before != 0 && (before == earlier || ComesAfter(before, earlier));
    });
  }
};

// At any pace of play, no story mentions something that has not happened yet, or has changed since.
TEST_F(TaleTest, KeepsItsOrder) {
  constexpr int list = 2700, darkTower = 2800, lettersForTheLamp = 3800, lighthouseIsLit = 4100, cupOfLamps = 4600,
                starOnFoot = 4400, emberIsBack = 4800, whoLitTheLamp = 5000;
  constexpr int commaWrites = 2000402, captainIsBehindTheBuoy = 2000308, trillIsHeard = 2000607,
                drizzleKnowsSomebody = 2000010;
  // The earlier story need not be the direct predecessor, as steps in between count too. Main
  // stories and cards can be mixed in a pair, since Before picks the column to compare by the type
  // of each row.
  for (auto [later, earlier] : std::initializer_list<std::pair<int, int>>{
           {darkTower, list},
           {lighthouseIsLit, darkTower},
           {4300, list},
           {cupOfLamps, lighthouseIsLit},
           {emberIsBack, list},
           {emberIsBack, starOnFoot},
           {2000009, lettersForTheLamp},
           {drizzleKnowsSomebody, whoLitTheLamp},
           {2000204, commaWrites},
           {2000306, commaWrites},
           {2000307, lettersForTheLamp},
           {captainIsBehindTheBuoy, lighthouseIsLit},
           {trillIsHeard, captainIsBehindTheBuoy},
           {2000902, commaWrites},
           {2000903, 2000606},
           {2001003, 2000301},
           {2000406, 2000112},
           {2000406, 2000306},
       })
    EXPECT_TRUE(ComesAfter(later, earlier)) << later << " mentions " << earlier;
}

// In an older save, the player may have reached the harbour without renovating the parlour.
TEST_F(TaleTest, LeavesOutAnOutdatedStory) {
  constexpr int parlour = 2, harbour = 3, darkTower = 2800, lighthouseIsLit = 4100;
  for (int cafe : {parlour, harbour}) Saved::Cafes()->PurchaseCafe(cafe);
  Saved::Stories()->AddUnlockedMainStoryIndex(darkTower);
  auto isWaiting = [=] { return Saved::Stories()->GetUnwatchedMainStoryIndexAllCafe().contains(darkTower); };
  // Outdated stories are dropped when the trigger runs, so it runs before each question. The first
  // run shows that the story stays while the lighthouse is unwatched, so that its loss after the
  // second can only come from watching that one.
  StoryManager::Instance()->StartForceStoryTrigger();
  EXPECT_TRUE(isWaiting());
  Saved::Stories()->AddWatchedMainStoryIndex(lighthouseIsLit);
  StoryManager::Instance()->StartForceStoryTrigger();
  EXPECT_FALSE(isWaiting());
}

// Cafe 2 is bought but never entered. Its first story is therefore still ahead, and must put no
// window over Home in the cafes that are visited instead.
TEST(StoryConditionsTest, ABoughtCafeDoesNotCallThePlayerToItsFirstStory) {
  LateGame game;
  ErrorsFail errors;
  game.Begin();
  Saved::Cafes()->PurchaseCafe(2);
  for (int cafe : {0, Bakery}) {
    SceneControl::ChangeToCafeScene(cafe);
    game.RunUntil([=] { return SceneControl::CurrentCafeIndex() == cafe && !SceneControl::IsSceneMoving(); });
    // A window that opens shortly after the arrival would be missed without this second.
    game.RunSeconds(1);
    EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Home)) << SimulatedPlayer::TopWindow();
  }
}

// Each visit plays only one of the stories that were waiting at its start.
TEST(StoryConditionsTest, AStoryThatUnlocksAFeatureDoesNotWaitForAnotherVisit) {
  constexpr int lamp = 2400, hollowWall = 5300;
  LateGame game;
  game.Begin({.Fame = 7000});
  // All three are made unwatched before the restart, so that they compete for the same visit.
  for (int story : {lamp, StoryId::Showcase, hollowWall}) Saved::Stories()->RemoveWatchedMainStoryIndex(Bakery, story);
  game.Restart();
  auto isWatched = [](int story) { return Saved::Stories()->HasWatchedMainStory(story); };
  for (int story : {lamp, StoryId::Showcase, hollowWall}) {
    // Nothing restarts the game between the looks, so all three must play within one visit. The
    // limit of 10 ends the loop if a story never comes.
    for (int looks = 0; looks < 10 && !isWatched(story); looks++) game.ReachHome();
    EXPECT_TRUE(isWatched(story)) << story;
  }
}

TEST(StoryConditionsTest, TheWeatherWaitsForTheEndOfAStory) {
  constexpr int shower = 1;
  LateGame game;
  game.Begin();
  OwnStory story;
  story.AddLine();
  DataContainer::Instance()->StoryInfoDict[StoryType::MainStory][story.Index].Weather = shower;
  auto stories = StoryManager::Instance();
  auto weather = Scenes::FindFirst<ColorController>();
  stories->PlayStory(StoryType::MainStory, 0, story.Index, true);
  game.RunSeconds(0.5);
  EXPECT_TRUE(ColorController::IsRaining());
  // The same call is made during the story and after its end. The first must leave the rain alone,
  // the second may replace it.
  weather->NextEnvironmentSetting();
  EXPECT_TRUE(ColorController::IsRaining());
  stories->KillStory(false, false);
  weather->NextEnvironmentSetting();
  EXPECT_FALSE(ColorController::IsRaining());
}

}  // namespace
