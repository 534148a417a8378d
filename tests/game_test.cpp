/*
 * Plays the whole game in simulated time, from the first visit to the last story, and checks what
 * the player sees and what is saved. Helpers in GameTest bring the game to a known state, such as
 * an open first cafe or all cafes bought, and step stories by tapping. A simulated player fills
 * the stretches in between. Game time passes only while the game is run, so each action is
 * followed by some seconds before its effect is checked, and booting again stands for a restart
 * with the saved progress.
 */
#include "tests/app/bundles.h"
#include "tests/on_screen.h"
#include "tests/see_all_stories.h"
#include "tests/simulated_player.h"

#include <gtest/gtest.h>

#include "engine/canvas/fingers.h"
#include "game/app/scenes/scene_control.h"
#include "game/app/start/initializer.h"
#include "game/cafe/towers/drip_tower.h"
#include "game/data/data_container.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/main_window_context.h"
#include "game/ui/windows/shop/shop_window_context.h"
#include "game/ui/windows/world/world_window_context.h"

namespace {

// Hints play over a window that the player has opened, and have a test of their own.
bool IsHint(const DataTable::StoryInfo& story) {
  return story.StoryType == StoryType::MainStory && !story.IsForceWatch;
}

constexpr int Chocolate = 10002;
constexpr int DonutFryer = 20100;
constexpr int Armchair = 30000;
constexpr int Drizzle = 20000;

struct GameTest : testing::Test {
  TestGame Game;

  void Tap(double x, double y) {
    PlayScript::Touch({x, y});
    Game.RunSeconds(0.2);
  }
  // Taps until the window is shown. The taps also advance stories.
  void TapUntil(const std::string& window) {
    // Each round takes 1.7 seconds of game time, so the window has to appear within 68 seconds. A
    // failed assertion leaves this helper but not the test that called it.
    for (int i = 0; i < 40 && !Game.IsShown(window); i++) {
      Tap(270, 500);
      Game.RunSeconds(1.5);
    }
    ASSERT_TRUE(Game.IsShown(window)) << "the top window is " << SimulatedPlayer::TopWindow();
  }
  // Plays the first visit until the bar is built and its guest is on the way.
  void OpenTheCafe() {
    Game.Boot();
    TapUntil("TutorialGuide/Guide/Button");
    Game.RunSeconds(4);  // until the text is complete
    Game.Press("TutorialGuide/Guide/Button");
    for (int i = 0; i < 12 && SimulatedPlayer::TopWindow() != "Home"; i++) {
      Game.RunSeconds(1.5);
      Tap(270, 500);
    }
    ASSERT_EQ(SimulatedPlayer::TopWindow(), "Home");
  }
  void OpenEveryCafe() {
    OpenSecondCafe();
    for (int cafe : {2, 3, 4}) {
      // Buys the cafe directly in the save, without visiting it, and fetches the bundle that it
      // needs before a story can load it.
      Saved::Cafes()->PurchaseCafe(cafe);
      FetchBundle("Cafe" + std::to_string(cafe));
    }
  }
  void OpenSecondCafe() {
    OpenTheCafe();
    SimulatedPlayer player(Game);
    player.Play(1);
    // The order matters: fame triggers stories and popups, which have to be over before the
    // purchase, and the cash has to be there before the refresh, or the context would still judge
    // by the old amount.
    Saved::CurrentCafe()->AddFame(5000);
    SimulatedPlayer(Game, {"PopupHabit"}).PlayToHome(4);  // first, the stories and popups that this triggers
    Saved::Resources()->AddCash(1000, {}, "");
    // Cafes are counted from 0, so this is the second one.
    auto next = ContextOf<WorldWindowContext>()->WorldCafes[1];
    next->Refresh();
    next->PurchaseCafe();
    next->MoveToCafe();
    player.Play(3);
  }
  // Some stories end in the window that they introduce.
  void GoHomeAfter(int story) {
    constexpr int Map = 600;
    static const std::map<int, std::string> ends = {
        {Map, "WorldMap"}, {StoryId::Shop, "Shop"}, {StoryId::Roasting, "BeanCardInfo"}};
    // Stories that are not in the map, and the 0 passed for cat stories, have to end at home.
    auto end = ends.find(story);
    EXPECT_EQ(SimulatedPlayer::TopWindow(), end == ends.end() ? "Home" : end->second);
    if (story == Map) Game.PressBack();
    if (story == StoryId::Shop) UINavigation::PopUntil(WindowName::Home);
    constexpr double patience = 30;  // minutes: there is a lot to roast
    auto isHome = [] { return UINavigation::IsCurrent(WindowName::Home) && !SceneControl::IsSceneMoving(); };
    SimulatedPlayer(Game, {"PopupHabit"}).PlayUntil(isHome, patience);
  }
  // The story's cafe may have to load first, and the title of a new chapter waits for a tap.
  void AwaitStory() {
    // Gives up silently after 30 seconds of game time, so callers have to check that a story
    // plays.
    for (int seconds = 0; seconds < 30 && !StoryManager::Instance()->IsPlayingStory(); seconds++) {
      if (SceneControl::IsSceneMoving() && SimulatedPlayer::TopWindow() == "Story") TestGame::TouchAnywhere();
      Game.RunSeconds(1);
    }
  }
  // Taps where the story asks for it, otherwise anywhere, until no story plays.
  void TapThroughStory(double pause) {
    constexpr double patience = 300;
    // Counts game time, not taps: 300 seconds are 7500 taps with a pause of 0.04 but 150 with a
    // pause of 2. When the time is up it just returns, and the caller has to check whether the
    // story has ended.
    for (double waited = 0; waited < patience && StoryManager::Instance()->IsPlayingStory(); waited += pause) {
      if (Game.IsShown("Card/Later"))  // a story may ask for a review
        PlayScript::Press("Card/Later");
      else if (Game.IsShown("TutorialGuide/Guide/Button"))
        PlayScript::Press("TutorialGuide/Guide/Button");
      else if (PlayScript::CanPress("RandomPickResult/Confirm"))  // or recruit a manager
        PlayScript::Press("RandomPickResult/Confirm");
      else if (PlayScript::CanPress("Logo/Contents/Confirm"))
        PlayScript::Press("Logo/Contents/Confirm");
      else
        TestGame::TouchAnywhere();
      Game.RunSeconds(pause);
    }
  }
};

TEST_F(GameTest, TheFirstVisitOpensTheCafeForGood) {
  OpenTheCafe();
  Game.Press("Home/QuestComplete");
  Game.RunSeconds(3);
  EXPECT_TRUE(Saved::Towers()->GetTowerModel(SeatOfDripTower(0))) << "the bar";
  Game.Press("Home/PhoneButton");
  Game.RunSeconds(1);
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Main");
  EXPECT_THROW(PlayScript::Press("Home/PhoneButton"), std::runtime_error) << "the phone covers it";

  // Comes back an hour later with the saved progress. The few taps close whatever greets the
  // player, but would not be enough for the whole opening.
  Game.Boot(std::chrono::hours(1));
  for (int i = 0; i < 10 && SimulatedPlayer::TopWindow() != "Home"; i++) {
    Tap(270, 500);
    Game.RunSeconds(1.5);
  }
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Home") << "the opening and the story play only once";
  EXPECT_TRUE(Saved::Towers()->GetTowerModel(SeatOfDripTower(0)));
}

TEST_F(GameTest, AChangeOfLanguageAppliesAtOnceAndIsKept) {
  OpenTheCafe();
  Game.Press("Home/PhoneButton");
  Game.RunSeconds(1);
  for (auto& app : ContextOf<MainWindowContext>()->Apps)
    if (app->AppType == AppType::Setting) app->OpenApp();
  Game.RunSeconds(1);
  Game.Press("Setting/Language");
  Game.RunSeconds(1);
  Game.Expect("LanguageSettings/Title", "Language");
  // The second entry of the list is German. The title changes in place, without the window being
  // opened again.
  Canvas::Tap(*OnScreen("LanguageSettings/Layout").Children()[1]);
  Game.RunSeconds(0.1);
  Game.Expect("LanguageSettings/Title", "Sprache");
  // A window opened after the change has to use the new language too, and the restart below shows
  // that the choice was saved.
  UINavigation::Push(WindowName::World);
  Game.RunSeconds(0.5);
  Game.Expect("World", "Regengasse");
  Game.Boot();
  EXPECT_EQ(Localization::Language(), "German");
}

TEST_F(GameTest, ABadgeShowsWhetherATowerCanBeBuilt) {
  Game.Boot();
  SimulatedPlayer(Game).PlayToHome(3);
  auto cafe = Saved::CurrentCafe();
  // Becoming poor again checks that the badge also goes away, not just that it appears.
  for (bool isRich : {false, true, false}) {
    if (isRich)
      cafe->AddCoin(BigNumber(1, 5));
    else
      cafe->SubtractCoin(cafe->Coin);
    Game.RunSeconds(0.1);
    EXPECT_EQ(Game.IsShown("Home/Facility/Badge"), isRich);
  }
}

// How many minutes after opening the cafe a beginner reaches each milestone. A third more or less is fine.
TEST_F(GameTest, TheFirstHourKeepsItsPace) {
  constexpr int TipBoxQuest = 1009;
  using IsThere = std::function<bool()>;
  // Looks the cafe up on each call, because the later cafes do not exist at the start. The
  // conditions below have to allow for a missing one.
  auto cafe = [=](int index) { return Saved::Cafes()->CafeModelDict.Find(index); };
  auto tower = [=](int cafeIndex, int index, int subIndex = 0) -> IsThere {
    return [=] {
      return std::ranges::any_of(Saved::Towers()->TowerModelDict, [=](auto& tower) {
        return tower.CafeIndex == cafeIndex && tower.TowerIndex == index && tower.TowerSubIndex == subIndex;
      });
    };
  };
  auto fame = [=](int cafeIndex, int amount) -> IsThere {
    return [=] { return cafe(cafeIndex) && cafe(cafeIndex)->Fame >= amount; };
  };
  struct Milestone {
    double Minutes;
    std::string What;
    IsThere IsReached;
    // 0 means not reached yet. A milestone that stays at 0 fails in the end, as it is off by its
    // full time and only a third is allowed.
    double ReachedAt = 0;
  };
  std::vector<Milestone> pace = {
      {0.75, "coffee machine", tower(0, TowerId::ShotMachine)},
      {1.4, "water", tower(0, TowerId::Water)},
      {2.25, "armchair", tower(0, Armchair)},
      {3, "the first mouse hired", [=] { return Saved::Towers()->CalculateWorkerCount(0) > 1; }},
      {4.25, "milk", tower(0, TowerId::Milk)},
      {4.5, "first medal", fame(0, 350)},
      {5.7, "cold brew", tower(0, TowerId::Dutch)},
      {8.1, "second water tap", tower(0, TowerId::Water, 1)},
      {8.1, "second medal", fame(0, 600)},
      {11, "second armchair", tower(0, Armchair, 1)},
      {11, "world map", fame(0, 900)},
      {13, "third medal", fame(0, 1100)},
      {16.5, "second milk", tower(0, TowerId::Milk, 1)},
      {21.5, "the next cafe", [=] { return cafe(1); }},
      {26, "its tip box and shop", fame(1, 300)},
      {30, "its milk", tower(1, TowerId::Milk)},
      {30, "its cheese box", fame(1, 400)},
      {33, "donuts", tower(1, DonutFryer)},
      {35, "the tip box's quest is done",
       [=] { return cafe(1) && Saved::Quests()->GetMainQuestIndex() > TipBoxQuest; }},
      {35, "its cold brew", tower(1, TowerId::Dutch)},
      {35, "masteries", fame(1, 800)},
      {37, "recipe levels", fame(1, 1000)},
      {41, "chocolate", tower(1, Chocolate)},
      {41, "managers", fame(1, 1300)},
      {46, "sudden quests", fame(1, 1600)},
      {51, "photos", fame(1, 1800)},
  };
  Game.Boot();
  double minutes = 0;
  // The last milestone is due after 51 minutes, and a third more makes 68. The callback counts a
  // sixtieth of a minute each time, so it has to run once per second of play.
  SimulatedPlayer(Game).Play(68, [&] {
    // Loading does not count: the clock runs only while a cafe scene exists and the game is
    // initialized.
    if (!CafeSceneManager::HasInstance() || !Initializer::Instance()->IsInitialized) return;
    minutes += 1. / 60;
    for (auto& milestone : pace)
      if (milestone.ReachedAt == 0 && milestone.IsReached()) milestone.ReachedAt = minutes;
  });
  for (auto& milestone : pace)
    EXPECT_NEAR(milestone.ReachedAt, milestone.Minutes, milestone.Minutes / 3) << milestone.What;
}

TEST_F(GameTest, TheSecondCafeOpensAndTheFirstIsKept) {
  OpenSecondCafe();
  EXPECT_EQ(SceneControl::CurrentCafeIndex(), 1);
  // The first check looks at the towers in the current scene, the second at the saved towers of
  // the first cafe, which is no longer on screen.
  EXPECT_TRUE(Tower::GetAnyTower(TowerId::Drip)) << "the new bar";
  EXPECT_TRUE(Saved::Towers()->GetTowerModel(SeatOfDripTower(0))) << "the old one";
}

// Plays only the first story of each cat. EveryStory plays the others.
TEST_F(GameTest, StoriesCanBeTappedThroughAtAnySpeed) {
  OpenEveryCafe();
  auto stories = StoryManager::Instance();
  // From several taps within a line to a pause in which much of the text can appear.
  for (double pause : {0.04, 0.3, 2.0})
    for (auto& [type, rows] : DataContainer::Instance()->StoryInfoDict)
      for (auto& [key, story] : rows) {
        // The first story of a cat has the index 100 and the next ones 200 and so on.
        bool isLaterOfCat = story.StoryType == StoryType::CatStory && story.StoryIndex > 100;
        if (IsHint(story) || isLaterOfCat) continue;
        SCOPED_TRACE(fmt::format("{}, a tap each {} s", key, pause));
        TapThroughStory(pause);  // one may have started automatically
        stories->PlayStory(story.StoryType, story.StoryTypeParam, story.StoryIndex, true);
        AwaitStory();
        ASSERT_TRUE(stories->IsPlayingStory());
        TapThroughStory(pause);
        ASSERT_FALSE(stories->IsPlayingStory())
            << "line " << stories->StoryIndex() << ", top window " << SimulatedPlayer::TopWindow();
        EXPECT_TRUE(stories->HasWatchedStory(story.StoryType, story.StoryTypeParam, story.StoryIndex));
        // A cat story passes 0, so that its index cannot be taken for a main story that ends in
        // another window.
        GoHomeAfter(story.StoryType == StoryType::MainStory ? story.StoryIndex : 0);
      }
}

TEST_F(GameTest, AStoryContinuesAfterTheGameWasInTheBackground) {
  OpenEveryCafe();
  auto stories = StoryManager::Instance();
  for (auto& [type, rows] : DataContainer::Instance()->StoryInfoDict)
    for (auto& [key, story] : rows) {
      if (IsHint(story)) continue;
      SCOPED_TRACE(key);
      TapThroughStory(0.5);
      stories->PlayStory(story.StoryType, story.StoryTypeParam, story.StoryIndex, true);
      AwaitStory();
      Game.RunSeconds(2);
      // Pauses two seconds into the story, moves the clock by 20 minutes while paused, and
      // resumes. The story then has to react to taps again and reach its end.
      Program::OnPaused.Raise(true);
      Clock::Set(Clock::UtcNow() + std::chrono::minutes(20), TimeSpan(0));
      Program::OnPaused.Raise(false);
      Game.RunSeconds(1);
      TapThroughStory(0.5);
      ASSERT_FALSE(stories->IsPlayingStory())
          << "line " << stories->StoryIndex() << ", top window " << SimulatedPlayer::TopWindow();
    }
}

// Wherever the game is closed in the first story, the player can finish it afterwards.
TEST(FirstStoryTest, ContinuesAfterARestart) {
  // One step is a twentieth of a minute, or 3 seconds, so the game is closed between 6 and 45
  // seconds after the start. A minute and a half of play has to be enough to finish the story
  // afterwards.
  for (int steps : {2, 6, 9, 12, 15}) {
    SCOPED_TRACE(steps);
    TestGame game;
    game.Boot();
    SimulatedPlayer player(game);
    player.Play(steps / 20.);
    game.Boot(std::chrono::minutes(5));
    player.Play(1.5);
    EXPECT_TRUE(StoryManager::Instance()->HasWatchedStory(StoryType::MainStory, 0, StoryId::Opening));
    EXPECT_TRUE(Tower::GetAnyTower(TowerId::Drip));
  }
}

TEST_F(GameTest, TheBarTakesTheFirstTapAfterTheFirstStory) {
  OpenTheCafe();
  Game.RunSeconds(1);
  auto bar = DripTower::Get();
  ASSERT_TRUE(bar && bar->IsCookable) << "the guest sits there";
  // A press fails if something covers its target, so this also shows that no window or guide is
  // left over the bar.
  PlayScript::Press(Fingers::PathOf(bar->Object()));
  Game.RunSeconds(0.1);
  EXPECT_TRUE(bar->IsCooking);
}

// Plain dialogue after plain dialogue, or a line that ends at once: closing the game there tests nothing new.
bool IsPlain(const StoryInfo& story, int place) {
  auto data = DataContainer::Instance();
  if (story.StoryType == StoryType::CatStory) return true;
  // The lines of a story have consecutive keys, starting at its LocalKey. A line without a speaker
  // counts as plain unless it opens the logo. One with a speaker is plain only if a character
  // speaks and it has no event, guide or checkpoint.
  auto& line = data->MainStoryDict.at(story.LocalKey + place);
  if (line.SpeakerType == DataTable::StorySpeakerType::None) return line.Event != "LogoOpen";
  return line.SpeakerType > DataTable::StorySpeakerType::System && line.Event.empty() && !line.HasGuide() &&
         !line.IsCheckpoint;
}

// All stories of one cafe.
struct EveryStory : GameTest, testing::WithParamInterface<int> {};

// Main stories restart automatically; cat stories and their gifts wait in the cat book.
TEST_P(EveryStory, CanBeFinishedAfterARestart) {
  OpenEveryCafe();
  SeeAllStories();                               // some unlock only after stories of other cafes
  SimulatedPlayer player(Game, {"PopupHabit"});  // other habits would earn and spend gems
  // Asks for the manager on each call instead of keeping a pointer, because the game is booted
  // again many times below.
  auto stories = [] { return StoryManager::Instance(); };
  auto gems = [] { return Saved::Resources()->Gem(); };
  auto playUntil = [&](const std::function<bool()>& isDone) {
    constexpr int patience = 300;  // seconds: the longest story includes some work in the roastery
    for (int seconds = 0; seconds < patience && !isDone(); seconds++) player.Play(1. / 60);
    // A failure here leaves the lambda, not the test, which goes on with the next line or story.
    ASSERT_TRUE(isDone()) << "line " << stories()->StoryIndex() << ", top window " << SimulatedPlayer::TopWindow();
  };
  auto isHome = [=] {
    return UINavigation::IsCurrent(WindowName::Home) && !stories()->IsPlayingStory() && !SceneControl::IsSceneMoving();
  };
  playUntil(isHome);
  ShopWindowContext::Open();
  playUntil(isHome);  // including the free gifts, which a story points out
  // Copies the rows, so that the list does not depend on the tables while the game restarts.
  std::vector<StoryInfo> all;
  for (auto& [type, rows] : DataContainer::Instance()->StoryInfoDict)
    for (auto& [key, story] : rows)
      if (story.CafeId == GetParam() && !IsHint(story)) all.push_back(story);
  EXPECT_FALSE(all.empty());
  for (auto& story : all) {
    bool isMain = story.StoryType == StoryType::MainStory;
    auto play = [&] { stories()->PlayStory(story.StoryType, story.StoryTypeParam, story.StoryIndex, true); };
    auto isSeen = [&] { return stories()->HasWatchedStory(story.StoryType, story.StoryTypeParam, story.StoryIndex); };
    // The gems before the story. Closing it halfway must not change them, and seeing a cat story
    // adds its reward once.
    int owned = gems();
    // Closes the game once in each line worth testing, and goes on until a key is missing. The
    // first line is tested even if it is plain.
    for (int line = 0; stories()->HasStory(story.StoryType, story.StoryTypeParam, story.StoryIndex + line); line++) {
      // This event ends the story, so the lines after it cannot be waited for.
      if (isMain && DataContainer::Instance()->MainStoryDict.at(story.LocalKey + line).Event == "KillStory") break;
      if (line > 0 && IsPlain(story, line)) continue;
      SCOPED_TRACE(fmt::format("{} {}, closed in line {}", EnumName(story.StoryType), story.LocalKey, line));
      playUntil(isHome);
      // A main story has to be unseen but unlocked again, or the restart would have no reason to
      // bring it back. A cat story needs no reset, as it has not been seen to its end yet.
      if (auto saved = Saved::Stories(); isMain) {
        saved->RemoveWatchedMainStoryIndex(story.CafeId, story.StoryIndex);
        saved->AddUnlockedMainStoryIndex(story.StoryIndex);
      }
      play();
      // Another story may play first, so the key is compared too. The line may already be passed
      // when it is checked, as play advances a second at a time.
      playUntil([&] {
        auto playing = stories()->PlayingStory();
        return playing && playing->LocalKey == story.LocalKey && stories()->StoryIndex() >= story.LocalKey + line;
      });
      Game.RunSeconds(0.5);
      Game.Boot(std::chrono::minutes(5));
      // After the restart a main story has to be played to its end, while a cat story has to be
      // still unseen, as nobody opened it in the cat book.
      playUntil([&] { return isHome() && isSeen() == isMain; });
      EXPECT_EQ(gems(), owned);
    }
    // Both rounds expect the same number of gems: with 10 owned and a reward of 5, it is 15 after
    // the first and still 15 after the second.
    for (int times = 1; times <= 2 && !isMain; times++) {
      playUntil(isHome);
      play();
      playUntil([&] { return isHome() && isSeen(); });
      EXPECT_EQ(gems(), owned + story.RewardAmount_0) << "seen " << times << " times";
    }
  }
}

// Read from the file, because no game is running when the tests are named.
std::set<int> Cafes() {
  std::set<int> cafes;
  for (auto& cafe : Json::parse(std::ifstream(CONTENT_FOLDER "/tables/Cafe.json")))
    cafes.insert(cafe["Index"].get<int>());
  return cafes;
}
// Makes one test for each cafe index in the table, so a new cafe is covered without a change here.
INSTANTIATE_TEST_SUITE_P(Cafe, EveryStory, testing::ValuesIn(Cafes()));

TEST_F(GameTest, TheOwnerStaysInAStoryWhenTheCoffeeIsReady) {
  OpenSecondCafe();
  TapThroughStory(1);
  auto bar = DripTower::Get();
  // Cooking starts before the story, so that the coffee gets ready while the story plays. Two more
  // seconds then give the owner time to leave, which would show as reversed feedback.
  bar->Cook();
  StoryManager::Instance()->PlayStory(DataTable::StoryType::CatStory, Drizzle, 200, true);
  while (bar->IsCooking) Game.RunSeconds(1);
  Game.RunSeconds(2);
  EXPECT_FALSE(bar->Object().Find("Owner")->Get<Feedback>()->IsReversed);
}

TEST_F(GameTest, EndingAPausedStoryLetsTheNextOnePlay) {
  OpenSecondCafe();
  auto stories = StoryManager::Instance();
  TapThroughStory(1);
  stories->PlayStory(DataTable::StoryType::CatStory, Drizzle, 100, true);
  stories->PauseStory();
  // Ending the story has to clear the pause as well, or the next story would start paused. The
  // ended story counts as watched.
  stories->KillStory(false, false);
  EXPECT_FALSE(stories->IsStoryPaused());
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Home");
  EXPECT_TRUE(stories->HasWatchedStory(DataTable::StoryType::CatStory, Drizzle, 100));
  stories->PlayStory(DataTable::StoryType::CatStory, CatId::Pumpkin, 100, true);
  EXPECT_TRUE(stories->IsPlayingStory());
  stories->PauseStory();
  SceneControl::GoToSplash();
  Game.RunSeconds(3);
  // Asks for the manager anew instead of using the pointer from above, which was taken before the
  // return to the splash scene. Neither the story nor its pause may survive that.
  EXPECT_FALSE(StoryManager::Instance()->IsPlayingStory()) << "a restart forgets the story";
  EXPECT_FALSE(StoryManager::Instance()->IsStoryPaused());
}

}  // namespace
