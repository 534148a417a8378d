/*
 * Works the debug overlay the way a user does, by pressing, typing and the F1 key, and then reads
 * the effect from the saved models, the clock or the screen. The fixture starts with the DEV
 * target; later tests switch the target to see what the LIVE one makes of it. Debug options and
 * the clock scale are global and outlast a game, so the constructor resets the options and the
 * destructor the scale.
 */
#include <gtest/gtest.h>

#include "game/app/scenes/scene_control.h"
#include "game/devtools/overlay/debug_options.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_load_facade.h"
#include "tests/late_game.h"
#include "tests/on_screen.h"

namespace {

using TimerKey = TimeDataModel::TimerKey;

struct DebugOverlayTest : testing::Test {
  LateGame Game;

  DebugOverlayTest() {
    Game.Target = TargetServer::DEV;
    DebugOptions::Current() = {};
  }
  ~DebugOverlayTest() override { Clock::SetScale(1); }

  void PressF1() {
    Input::FeedKey("F1");
    Game.RunSeconds(0.1);
  }
  void Open(const std::string& category) {
    // The corner is pressed only while the sheet is hidden, so Open can also be used to change the
    // category.
    if (!Game.IsShown("DebugOverlay/Sheet")) Game.Press("DebugOverlay/Corner");
    Game.Press("DebugOverlay/Categories/" + category);
  }
  void Press(const std::string& path) { Game.Press("DebugOverlay/Options/" + path); }
  void Type(const std::string& option, const std::string& text) {
    Press(option + "/Field");
    // Emptied between the focusing press and the typing, so the result does not depend on the
    // value that stood there.
    OnScreen("DebugOverlay/Options/" + option + "/Field").Get<TextField>()->Text.Set("");
    Input::FeedText(text);
    Game.RunSeconds(0.1);
  }
};

TEST_F(DebugOverlayTest, EachActionHasItsEffect) {
  // HasEffect has to be false before the action and become true after it, so a case cannot pass on
  // a state that was there already.
  struct Case {
    std::string Category, Action;
    TextMap Values;
    std::function<bool()> HasEffect;
  };
  Game.Begin({.UnseenStories = {StoryId::Mail}});
  int gems = Saved::Resources()->Gem();
  int lastQuest = QuestManager::Instance()->MainQuest()->QuestIndex;
  // Gives the quest some progress, so that there is something for ForceStartMainQuest to set back
  // to 0.
  Saved::Quests()->AddMainQuestValue(1);
  Saved::Times()->SaveTimerNow("off_9");
  Saved::Times()->SaveTimerNow(TimerKey::LastSnsLikeTime);
  // Ends in 3600 seconds, so the 4000 spent by SpendTime carry the clock past it.
  Saved::Times()->AddCountDownTimer(TimerKey::RemoveAd, Clock::UtcNow(), Clock::UtcNow() + std::chrono::hours(1));
  auto stories = [] { return StoryManager::Instance(); };
  // Searches the whole save for the digits of the amount that is set after the cases.
  auto isCashStored = [] { return SaveLoadFacade::GetAllSaveDataAsJson().find("123456789") != std::string::npos; };
  // The cases run in this order in one game and build on each other. Gems go up by 70 and then
  // down by 30, which leaves 40 more. SubtractItem sets no ItemType and relies on the gem typed
  // before it. The move to cafe 0 makes the following move to cafe 1 visible. The last story index
  // is made of both options: 20000 * 10000 + 100 = 200000100.
  const std::vector<Case> cases = {
      {"Assets", "InfinityCoin", {}, [] { return Saved::CurrentCafe()->Coin.Exponent == 100; }},
      {"Assets", "InfinityMouseCoin", {}, [] { return Saved::CurrentCafe()->MouseCoin.Exponent == 100; }},
      {"Assets",
       "InfinityGem",
       {},
       [&] { return Saved::Resources()->Cash >= 999'999 && Saved::Resources()->Gem() == gems; }},
      {"Assets",
       "AddItem",
       {{"ItemType", "gem"}, {"Amount", "70"}},
       [&] { return Saved::Resources()->Gem() == gems + 70; }},
      {"Assets", "SubtractItem", {{"Amount", "30"}}, [&] { return Saved::Resources()->Gem() == gems + 40; }},
      {"MainQuest", "ForceCompleteMainQuest", {}, [&] { return Game.IsShown("Home/QuestComplete"); }},
      {"MainQuest",
       "ForceStartMainQuest",
       {{"MainQuestIndex", std::to_string(lastQuest - 1)}},
       [&] {
         bool isStarted = QuestManager::Instance()->MainQuest()->QuestIndex == lastQuest - 1;
         return isStarted && Saved::Quests()->GetMainQuestValue() == 0;
       }},
      {"Time",
       "SpendTime",
       {{"SpendTimeSec", "4000"}},
       [] {
         return Saved::Times()->GetTimerPassedSeconds("off_9") >= 4000 &&
                !Saved::Times()->HasCountDownTimer(TimerKey::RemoveAd);
       }},
      {"Reset",
       "ResetDaily",
       {},
       [] { return !Saved::Times()->HasTimer(TimerKey::LastSnsLikeTime) && Saved::Times()->HasTimer("off_9"); }},
      {"Cafe",
       "MoveCafe",
       {{"CafeId", "0"}},
       [] { return SceneControl::CurrentCafeIndex() == 0 && !SceneControl::IsSceneMoving(); }},
      {"Cafe",
       "MoveCafe",
       {{"CafeId", "1"}},
       [] { return SceneControl::CurrentCafeIndex() == 1 && !SceneControl::IsSceneMoving(); }},
      {"Story", "PlayStory", {{"StoryIndex", "700"}}, [&] { return stories()->IsPlayingStory(); }},
      {"Story",
       "PlayStory",
       {{"StoryType", "CatStory"}, {"StoryTypeParam", "20000"}, {"StoryIndex", "100"}},
       [&] { return stories()->StoryIndex() == 200000100; }},
  };
  for (auto& test : cases) {
    SCOPED_TRACE(test.Action);
    Open(test.Category);
    for (auto& [option, text] : test.Values) Type(option, text);
    EXPECT_FALSE(test.HasEffect());
    Press(test.Action);
    // Stops the whole test if the effect does not come in time, as the later cases need it.
    ASSERT_NO_THROW(Game.RunUntil(test.HasEffect, 20));
    Game.Shot("debug_overlay_" + test.Category);
  }

  Saved::Resources()->Cash = 123'456'789;  // set without an event, so that only a full backup saves it
  Open("SaveData");
  EXPECT_FALSE(isCashStored());
  Press("LocalSave");
  EXPECT_TRUE(isCashStored());

  Open("Reset");
  Type("ResetCafeId", "1");
  Press("ResetCafe");
  // The exponent is still the one set by the InfinityCoin case.
  EXPECT_EQ(Saved::CurrentCafe()->Coin.Exponent, 100) << "this action has no effect";

  Open("Story");
  EXPECT_FALSE(stories()->HasWatchedStory(StoryType::MainStory, 0, StoryId::Mail));
  // Stops the game time first, so the action has to work and the game has to start anew from a
  // standstill.
  Clock::SetScale(0);
  Press("CompleteCurrentCafeMainStory");
  EXPECT_FALSE(Game.IsShown("DebugOverlay/Sheet")) << "the game starts anew";
  Game.ReachHome();
  EXPECT_TRUE(stories()->HasWatchedStory(StoryType::MainStory, 0, StoryId::Mail));
  Open("Story");
  // The value typed in the last case is still there after the new start.
  Game.Expect("DebugOverlay/StoryTypeParam/Field", "20000");
}

TEST_F(DebugOverlayTest, WorksWhileTheGameIsPausedAndKeepsTheLastValidValue) {
  Game.Begin();
  Open("InGame");
  // With the options just reset, the speed is 0, so this pauses the game, and the overlay has to
  // keep working from here on.
  Press("SetGameSpeed");
  EXPECT_EQ(Clock::Scale(), 0);
  PressF1();
  EXPECT_FALSE(Game.IsShown("DebugOverlay/Sheet"));
  PressF1();
  // A press lands in the middle of the slider, which gives a speed of about 5.
  Press("GameSpeed/Slider");
  Press("SetGameSpeed");
  EXPECT_NEAR(Clock::Scale(), 5, 0.11) << "the middle of its range";
  Game.Shot("debug_overlay_InGame");

  Open("Cafe");
  Type("CafeId", "98");
  // One step up turns 98 into 99. The text typed next is no number, so 99 stays in force, and the
  // error of MoveCafe proves it.
  Press("CafeId/More");
  Type("CafeId", "many");
  EXPECT_TRUE(Game.IsShown("DebugOverlay/CafeId/Wrong"));
  Press("MoveCafe");
  Game.Expect("DebugOverlay/Error", "[DebugOptions] The cafe with the id 99 is neither open nor the next one");
  Game.Shot("debug_overlay_wrong");

  Open("Story");
  Press("StoryType/Less");
  EXPECT_EQ(DebugOptions::Current().StoryType, StoryType::CatStory);
  DebugOptions::Current().StoryIndex = 300;
  // The field is assigned directly, which tells nobody, so the event is raised by hand for the
  // overlay to show 300.
  DebugOptions::Current().OnPropertyChanged.Raise("StoryIndex");
  Game.Expect("DebugOverlay/StoryIndex/Field", "300");
}

TEST_F(DebugOverlayTest, ASaveMadeWithTheToolsLoadsForPlayers) {
  Game.Begin();
  Open("Assets");
  Press("InfinityCoin");
  Game.Target = TargetServer::LIVE;
  // The coins were made under DEV; the restart under LIVE has to read them from the save.
  Game.Restart();
  EXPECT_EQ(Saved::CurrentCafe()->Coin.Exponent, 100);
}

TEST_F(DebugOverlayTest, NeverOpensForPlayers) {
  for (auto target : EnumValues<TargetServer>()) {
    Game.Target = target;
    Game.Boot();
    // Boots anew for each target, so F1 meets a closed overlay and should open the sheet at once
    // where the overlay exists.
    PressF1();
    EXPECT_EQ(Game.IsShown("DebugOverlay"), target != TargetServer::LIVE) << EnumName(target);
    EXPECT_EQ(Game.IsShown("DebugOverlay/Sheet"), target != TargetServer::LIVE) << EnumName(target);
  }
}

}  // namespace
