/*
 * Follows the guides of missions and main quests in a simulated game and checks where they leave
 * the player. Each expected outcome is an End. FollowMission and FollowMainQuest set up the task,
 * let Prepare return to the home window, clear the last toast, press the button that starts the
 * guide, and hand the End to ExpectEnd. Several guides are followed within one game, so each
 * starts from the state that the former ones left; Prepare brings back the window and the scene,
 * but not coins, towers or stories.
 */
#include <gtest/gtest.h>

#include "engine/canvas/fingers.h"
#include "game/app/scenes/scene_control.h"
#include "game/cafe/boxes/cheese_box.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/mice/manager_mouse.h"
#include "game/cafe/mice/worker_mouse.h"
#include "game/cafe/showcase/showcase.h"
#include "game/cafe/towers/rest_tower.h"
#include "game/data/tables/manager_id.h"
#include "game/logic/showcase_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/models/photo_app_feed_data_model.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/ui/windows/managers/shop_gacha_window_context.h"
#include "game/ui/windows/quests/onboarding_quest_window_context.h"
#include "game/ui/windows/shop/shop_window_context.h"
#include "game/ui/windows/story/guide_spot.h"
#include "game/ui/windows/system/system_message_window_context.h"
#include "game/ui/windows/world/world_map_window_context.h"
#include "tests/boxes/box_steps.h"
#include "tests/fame_for.h"
#include "tests/late_game.h"
#include "tests/simulated_player.h"

using namespace std::chrono_literals;

namespace {

using Thing = std::function<SceneObject*()>;
using Condition = std::function<bool()>;

// Where a guide leads, and what the player sees there.
struct End {
  // Compared in full with the name of the topmost window, and required in each case; the other
  // members are checked or awaited when they are set.
  std::string Window;
  std::string Toast = {};   // how its text begins; empty: there is none
  std::string Finger = {};  // on this element, which takes a tap
  // A function and not a pointer, so that the thing is looked up once the guide has ended, when
  // the scene may be another one.
  Thing Arrow = {};         // over this thing on the floor, in the middle of the view
  Condition Holds = {};     // such as the tab that is open
  Condition Awaits = {};    // before the guide is asked
};

constexpr int NextCafe = 2, WishForAnUmbrella = 2000002;

SceneObject* MainShowcase() { return &Showcase::Get(MainShowcaseOf(1))->Object(); }
// Throws if no tower has cheese, so an End with this arrow has to await IsCheeseWaiting first.
SceneObject* Cheese() { return &RestTower::GetTowersWithCheese().at(0)->Object(); }
// Needs a sleeping worker in the same way, which is why AtSleeper awaits IsOneAsleep.
SceneObject* Sleeper() { return &WorkerMouse::GetLazyWorkers().at(0)->Object(); }

bool IsGuestWaiting() { return DripTower::Get()->IsCookable; }
bool IsCheeseWaiting() { return !RestTower::GetTowersWithCheese().empty(); }
bool IsOneAsleep() { return !WorkerMouse::GetLazyWorkers().empty(); }

template <class T>
bool IsOneInFocus() {
  // Exactly one: the check fails if nothing is in focus and also if an earlier focus was not
  // released.
  return std::ranges::count(Scenes::FindAll<T>(), true, &T::IsFocused) == 1;
}
Condition IsInFocus(int towerIndex) {
  return [=] { return Tower::GetAnyTower(towerIndex)->IsFocused; };
}
Condition ShopShows(ShopCategory category) {
  // The context is asked when the condition runs, not when it is made, because the tables of ends
  // are built before the window opens.
  return [=] { return ContextOf<ShopWindowContext>()->SelectedMainCategory.Get() == category; };
}
Condition DrawsShow(GachaCategory category) {
  return [=] { return ContextOf<ShopGachaWindowContext>()->SelectedCategory.Get() == category; };
}
Condition IsCafeSelected(int cafe) {
  return [=] { return ContextOf<WorldMapWindowContext>()->CafeIndex.Get() == cafe; };
}
Condition IsShown(const std::string& path) {
  return [=] { return PlayScript::Find(path) != nullptr; };
}

// Takes the number from the same rule that the feature uses, so the expected text follows when the
// fame needed is changed.
std::string OpensAt(ContentType feature) { return fmt::format("Opens at {} fame", FameFor(feature)); }

struct GuidesTest : testing::Test {
  LateGame Game;

  // Returned by reference, so that tests can both read the message and clear it.
  static auto& Toast() { return ContextOf<SystemMessageWindowContext>()->Message; }

  // Unlocks everything, with something to find for each guide. The crews are large, as mice in small ones never doze.
  void BeginWithEverything() {
    Game.Begin({.Fame = FameFor(ContentType::Roasting), .MicePerTower = 4});
    Saved::Quests()->ChangeSuddenQuest(RecipeId::Latte, 999, 999, 1);  // too large to end, which would show a toast
    // The longer of the two times is enough for both boxes: with 10 and 15 minutes, it waits 15.
    LetTimePass(Game, std::max(FillingTimes().Tips, FillingTimes().Cheese));
    Saved::CurrentCafe()->AddMouseCoin(BigNumber(1, 5), false);
    Saved::CurrentCafe()->AddCoin(BigNumber(1, 5));
    for (auto& tower : Saved::Towers()->TowerModelDict)
      if (tower.TowerIndex == TowerId::Milk) tower.SetWorkerCount(1);  // room to hire
  }

  void Prepare(const End& end) {
    // A former guide may have led out of the cafe, and the buttons pressed next belong to its home
    // window.
    if (SceneControl::IsCafeSceneUnloaded()) SceneControl::ChangeToCafeScene(1);
    if (UINavigation::IsCurrent(WindowName::Photo)) Game.PressBack();
    Game.ReachHome();
    // The wait comes last, when home is reached, so that the awaited state is fresh when the guide
    // is asked.
    if (end.Awaits) Game.RunUntil(end.Awaits, 300);
  }

  void ExpectEnd(const End& end) {
    // The toast is read after 0.3 seconds, but the window much later: a guide may still have to
    // change the scene, open windows or move the camera.
    Game.RunSeconds(0.3);
    auto toast = Toast().Get();  // before the next one replaces it
    Game.RunSeconds(1);
    Game.RunUntil([] { return !SceneControl::IsSceneMoving(); });
    Game.RunSeconds(0.3);
    EXPECT_EQ(SimulatedPlayer::TopWindow(), end.Window);
    // Without an expected toast the text must have stayed empty, so a guide that refuses by
    // surprise fails here. Otherwise the beginning is enough, which leaves room for a remaining
    // time or a name behind it.
    EXPECT_TRUE(end.Toast.empty() ? toast.empty() : toast.starts_with(end.Toast)) << toast;
    if (end.Holds) EXPECT_TRUE(end.Holds());
    if (!end.Finger.empty()) ExpectFingerOn(end.Finger);
    if (end.Arrow) ExpectArrowOver(*end.Arrow());
  }

  static void ExpectFingerOn(const std::string& path) {
    auto finger = PlayScript::Find("HighlightGuide_Screen"), element = GuideSpot{.Path = path}.FindElement();
    // Ends just this function on failure, which keeps the null pointers from being used below; the
    // caller goes on.
    ASSERT_TRUE(finger && element) << path;
    auto off = glm::abs(finger->Position() - element->Position());  // wide elements are pointed at near their right end
    // With an Extent().x of 400, the finger may be less than 100 off sideways and less than 20 up
    // or down.
    EXPECT_TRUE(off.y < 20 && off.x < element->Get<Panel>()->Extent().x / 4) << path;
    // Pointing at the element is not enough: nothing may keep the player from tapping it.
    EXPECT_EQ(Fingers::WhyNot(*element), "");
  }

  static void ExpectArrowOver(const SceneObject& thing) {
    auto arrow = PlayScript::Find("HighlightGuide_World");
    ASSERT_TRUE(arrow);
    EXPECT_LT(glm::distance(arrow->Position(), thing.Position()), 2);
    vec2 place = CameraManager::Instance()->ScreenPointOf(thing.Position());
    // Clamping changes a point outside the middle half. On a screen 1000 wide, 800 becomes 750 and
    // differs, while 600 stays 600 and passes.
    EXPECT_EQ(place, glm::clamp(place, Screen::Size() * 0.25f, Screen::Size() * 0.75f)) << "it lies at the edge";
  }

  void FollowMission(OnboardingMission type, const End& end) {
    SCOPED_TRACE(EnumName(type));
    auto& missions = DataContainer::Instance()->OnboardingQuestDict;
    // Each mission type must occur in the table, as the entry found is dereferenced directly.
    auto& mission = std::ranges::find_if(missions, [=](auto& entry) { return entry.second.QuestType == type; })->second;
    Prepare(end);
    Game.Press("Home/OnboardingQuest/Button");
    Game.RunSeconds(0.3);
    // The cell of the mission is among the listed ones after its day is chosen, so this has to
    // come before the search for it.
    Game.Press(fmt::format("OnboardingQuest/Day{}", mission.Day()));
    // Progress made by earlier steps could have completed the mission, and its button would then
    // have no reason to guide.
    Saved::Quests()->SetOnboardingQuestValue(mission.QuestIndex, 0);
    // Cleared at the last moment, so that toasts from the way home are not taken for an answer of
    // the guide.
    Toast().Set("");
    for (auto cell : ContextOf<OnboardingQuestWindowContext>()->Missions.All())
      if (cell->MissionIndex() == mission.QuestIndex) cell->PressGrantButton();
    ExpectEnd(end);
    Game.Shot("mission_" + EnumName(type));
  }

  // Turns the current quest into one of this type that is far from done. Only some types use the tower.
  void FollowMainQuest(MainQuestType type, const End& end, int towerIndex = TowerId::ShotMachine,
                       std::optional<int> cafeIndex = {}) {
    SCOPED_TRACE(EnumName(type));
    constexpr int far = 999;
    auto quests = QuestManager::Instance();
    // A reference into the data table: the changes below stay for the rest of the game, and the
    // next call overwrites the same fields unless the current quest has changed.
    auto& quest =
        DataContainer::Instance()->MainQuestDict.at(Saved::CurrentCafe()->Index).at(quests->MainQuest()->Order);
    quest.QuestType = type;
    bool isAboutTower = type == MainQuestType::BuildTower || type == MainQuestType::UpgradeTower;
    // This condition is the cafe for quests about a tower and the amount to reach for others.
    // Building the donut fryer in the next cafe gives 2 here and 20100 in Condition_1; making
    // drips gives 999.
    quest.Condition_0 = isAboutTower ? cafeIndex.value_or(Saved::CurrentCafe()->Index) : far;
    if (type == MainQuestType::OpenCafe) quest.Condition_0 = NextCafe;
    quest.Condition_1 = towerIndex;
    quest.Condition_2 = 0;
    quest.Condition_3 = far;
    // Started after the fields are set, so that the quest begins with its new type and conditions.
    quests->StartMainQuest(quest.QuestIndex);
    Prepare(end);
    Toast().Set("");
    Game.Press("Home/MainQuest/Guide");
    ExpectEnd(end);
    Game.Shot("quest_" + EnumName(type));
  }
};

constexpr int ChocolateTank = 10002, DonutFryer = 20100;

// These ends serve missions and main quests alike. Those that depend on a guest, on cheese or on a
// sleeper wait for one, since the cafe produces them in its own time.
const End AtBar{.Window = "Home", .Finger = "InGame/Brew", .Awaits = IsGuestWaiting};
const End AtCheese{.Window = "Home", .Toast = "Cheese is waiting", .Arrow = Cheese, .Awaits = IsCheeseWaiting};
const End AtSleeper{.Window = "Home", .Toast = "There it is", .Arrow = Sleeper, .Awaits = IsOneAsleep};
const End AtSuddenQuest{.Window = "Home", .Toast = "Tap the rush order", .Finger = "Home/SuddenQuestButtons/Card"};

TEST_F(GuidesTest, EachMissionLeadsToItsGoal) {
  using enum OnboardingMission;
  BeginWithEverything();
  // Draws for interiors open after the first renovation, which this count stands for; without it
  // InteriorGacha would be refused.
  Saved::CurrentCafe()->AddPrestigeCount();
  Saved::Cafes()->PurchaseCafe(2);
  // Gives PhotoAppLike a post to point at.
  Saved::PhotoFeed().AddFeed(Picture(4, 4), 0, {}, 0);
  Saved::Managers()->AddManager(ManagerId::Crumb, 1);
  // The missions that focus a manager need one who has a place in the cafe.
  Saved::Managers()->PlaceManager(1, 0, ManagerId::Crumb);
  const std::map<OnboardingMission, End> ends = {
      {CatbookLike, {.Window = "CatBookProfile", .Finger = "CatBookProfile/Viewport/Timeline/#0/Like"}},
      {ChangeSignBoard, {.Window = "AccountSettings", .Finger = "AccountSettings/Logo"}},
      {ClearSuddenQuest, AtSuddenQuest},
      {DoBeanPackaging, {.Window = "RoastHome", .Holds = IsShown("RoastHome/IdleButton")}},
      {DoLogin, {.Window = "AccountSettings", .Finger = "AccountSettings/SignIn"}},
      {DoRoasting, {.Window = "RoastHome", .Holds = IsShown("RoastHome/StartButton")}},
      {DoSpecialOrder, {.Window = "CatBookProfile", .Finger = "CatBookProfile/Branches/Storylayout/Tale"}},
      {GetDutch, {.Window = "OfflineReward", .Holds = IsInFocus(TowerId::Dutch)}},
      {GetFreeGem, {.Window = "Shop", .Holds = ShopShows(ShopCategory::Currency)}},
      {GetFreePresent, {.Window = "Shop", .Holds = ShopShows(ShopCategory::Item)}},
      {GetMagician, {"CheeseBox"}},
      {GetManager, {.Window = "ShopGacha", .Holds = DrawsShow(GachaCategory::ManagerGacha)}},
      {GetMedal, {"OnboardingQuest", "Fame brings medals"}},
      {GetMouseCoin, AtCheese},
      {GetTipBox, {"TipBox"}},
      {HireWorker, {"Worker"}},
      {InteriorGacha, {.Window = "ShopGacha", .Holds = DrawsShow(GachaCategory::InteriorGacha)}},
      {MakeDrip, AtBar},
      {ManagerGacha, {.Window = "ShopGacha", .Holds = DrawsShow(GachaCategory::ManagerGacha)}},
      {OpenNewCafe, {.Window = "Home", .Finger = "Home/WorldButton/Button"}},
      {PhotoAppLike, {.Window = "PhotoApp", .Finger = "PhotoApp/Feed/Like"}},
      {PlayManager, {.Window = "ManagerFocus", .Toast = "Managers are ticklish", .Holds = IsOneInFocus<ManagerMouse>}},
      {PlayWorker, {.Window = "FocusMode", .Toast = "Go on, tickle", .Holds = IsOneInFocus<WorkerMouse>}},
      {PutManager, {"ManagerPlacementList"}},
      {SetShowcase, {"Showcase"}},
      {SharePhoto, {"Photo"}},
      {TakePhotoAny, {"Photo"}},
      {TouchManagerButton, {.Window = "ManagerFocus", .Holds = IsOneInFocus<ManagerMouse>}},
      {UpgradeManager, {"ManagerList"}},
      {UpgradeManyTower, {.Window = "FocusMode", .Holds = IsInFocus(TowerId::ShotMachine)}},
      {UpgradeRecipe, {"Recipe"}},
      {UploadPhotoAppFeed, {.Window = "PhotoApp", .Finger = "PhotoApp/FeedView/Bottom/New"}},
      {WakeUpWorker, AtSleeper},
      {WatchSpecialStory, {.Window = "CatBookProfile", .Finger = "CatBookProfile/Branches/Storylayout/Tale"}},
  };
  // A mission type without an entry makes at() throw, so a new type must be added to the table
  // above.
  for (auto type : EnumValues<OnboardingMission>()) FollowMission(type, ends.at(type));

  // Once a wish is in the feed, the same mission leads to the timeline instead of the tale.
  Saved::Stories()->AddCatBookFeed(WishForAnUmbrella);
  FollowMission(DoSpecialOrder, {.Window = "CatBookProfile", .Holds = IsShown("CatBookProfile/Timeline")});
}

TEST_F(GuidesTest, AMissionThatIsBlockedSaysWhyOrLeadsToTheFirstStep) {
  using enum OnboardingMission;
  // Just enough fame for the missions themselves, so features that need more are still closed, and
  // few enough towers that others lack their first step.
  Game.Begin({.Fame = FameFor(ContentType::OnboardingQuest), .Towers = 2});
  const std::pair<std::string, std::vector<OnboardingMission>> refusals[] = {
      {OpensAt(ContentType::Manager),
       {GetManager, ManagerGacha, PlayManager, PutManager, TouchManagerButton, UpgradeManager}},
      {OpensAt(ContentType::RecipeUpgrade), {UpgradeRecipe}},
      {OpensAt(ContentType::SuddenQuest), {ClearSuddenQuest}},
      {OpensAt(ContentType::Photo), {SharePhoto, TakePhotoAny}},
      {OpensAt(ContentType::CatBook), {CatbookLike, WatchSpecialStory}},
      {"Opens at 3000 fame", {DoSpecialOrder}},
      {OpensAt(ContentType::PhotoAppFeed), {PhotoAppLike, UploadPhotoAppFeed}},
      {OpensAt(ContentType::Logo), {ChangeSignBoard}},
      {OpensAt(ContentType::Roasting), {DoBeanPackaging, DoRoasting}},
      {"After your first renovation", {InteriorGacha}},
      {"Everybody is awake", {WakeUpWorker}},
  };
  // A refused mission leaves its own window open, so the toast is what tells the reasons apart.
  for (auto& [toast, types] : refusals)
    for (auto type : types) FollowMission(type, {"OnboardingQuest", toast});
  FollowMission(GetMagician, {"Home", "The cheese box fills within"});
  FollowMission(HireWorker, {"Home", "First you need: Armchair"});
  FollowMission(PlayWorker, {"Worker"});
  // These goals lie behind a tower that has not been built, so the guide opens the window for
  // building.
  for (auto type : {GetDutch, GetMouseCoin, UpgradeManyTower}) FollowMission(type, {"Construct"});

  // Adds the difference, so the fame rises from the threshold of missions to that of managers:
  // from 100 to 250 it would add 150.
  Saved::CurrentCafe()->AddFame(FameFor(ContentType::Manager) - FameFor(ContentType::OnboardingQuest));
  for (auto type : {PlayManager, TouchManagerButton}) {
    // The new fame may bring stories or other popups, which have to be played through before home
    // can be used.
    SimulatedPlayer(Game, {"PopupHabit"}).PlayToHome(0.1);
    // Without a placed manager there is none to focus, and the guide has to offer the placing
    // first.
    Saved::Managers()->UnplaceManager(ManagerId::Crumb);
    FollowMission(type, {"ManagerPlacementList"});
  }
}

TEST_F(GuidesTest, AMissionThatTheFirstCafeCannotFulfilLeadsToTheSecond) {
  using enum OnboardingMission;
  BeginWithEverything();
  Saved::Managers()->AddManager(ManagerId::Crumb, 1);
  Saved::Managers()->PlaceManager(1, 0, ManagerId::Crumb);
  const std::pair<OnboardingMission, std::string> ends[] = {{GetTipBox, "TipBox"},
                                                            {PlayManager, "ManagerFocus"},
                                                            {TouchManagerButton, "ManagerFocus"},
                                                            {WakeUpWorker, "Home"}};
  for (auto& [type, window] : ends) {
    Game.ReachHome();
    // Set again for each mission, because the guide before it has moved the player to cafe 1.
    SceneControl::ChangeToCafeScene(0);
    FollowMission(type, {window});
    EXPECT_EQ(SceneControl::CurrentCafeIndex(), 1) << EnumName(type);
  }
}

TEST_F(GuidesTest, AMissionGoesOnAfterTheHintOfTheCatBook) {
  // The story of the CatBook is left unseen, so it comes between the press and the goal, and the
  // guide has to survive it.
  Game.Begin({.Fame = FameFor(ContentType::CatBook), .UnseenStories = {StoryId::CatBook}});
  Saved::Stories()->AddCatBookFeed(WishForAnUmbrella);
  FollowMission(OnboardingMission::WatchSpecialStory, {"Story"});
  SimulatedPlayer(Game, {"PopupHabit"}).PlayUntil([] { return UINavigation::IsCurrent(WindowName::CatBookProfile); });
  Game.RunSeconds(1.3);
  ExpectFingerOn("CatBookProfile/Branches/Storylayout/Tale");
}

TEST_F(GuidesTest, TheMissionOfAWishSaysWhenTheFirstOneComes) {
  // The CatBook is open here, unlike in the test of refusals, yet the mission is still refused, as
  // no wish has arrived.
  Game.Begin({.Fame = FameFor(ContentType::CatBook)});
  FollowMission(OnboardingMission::DoSpecialOrder, {"OnboardingQuest", "Opens at 3000 fame"});
}

TEST_F(GuidesTest, TheTicklingMissionWaitsForAMouseThatIsNotResting) {
  // With one mouse per tower, the moment when none of them can pose comes soon enough to be
  // awaited.
  Game.Begin({.Fame = FameFor(ContentType::OnboardingQuest), .Towers = 4, .MicePerTower = 1});
  auto areAllResting = [] {
    return std::ranges::all_of(Scenes::FindAll<WorkerMouse>(), [](auto mouse) { return !mouse->CanPose(); });
  };
  FollowMission(OnboardingMission::PlayWorker,
                {.Window = "Home", .Toast = "No mouse has a paw free", .Awaits = areAllResting});
  // Nothing is pressed again: the guide must remember its task and focus a mouse by itself once
  // one is free.
  Game.RunUntil(IsOneInFocus<WorkerMouse>, 15);
  EXPECT_TRUE(Toast().Get().starts_with("Go on, tickle"));
  auto mice = Scenes::FindAll<WorkerMouse>();
  auto mouse = *std::ranges::find(mice, true, &WorkerMouse::IsFocused);
  auto place = mouse->Object().Position();
  // The mouse has to walk more than 5 away, while ExpectArrowOver allows less than 2, so an arrow
  // that stayed behind would fail.
  Game.RunUntil([&] { return glm::distance(mouse->Object().Position(), place) > 5; }, 3);
  ExpectArrowOver(mouse->Object());
  Game.Shot("mouse_to_tickle");
}

TEST_F(GuidesTest, EachMainQuestLeadsToItsGoal) {
  using enum MainQuestType;
  BeginWithEverything();
  // Prepares the showcase, so that SellShowcase gets its arrow without the toast about an empty
  // one.
  GameLogic::Showcase().CalculateRecommendMenu(MainShowcaseOf(1));
  const std::map<MainQuestType, End> ends = {
      {BuildTower, {"Construct"}},
      {HireWorker, {"Worker"}},
      {MakeDrip, AtBar},
      {SellShowcase, {.Window = "Home", .Arrow = MainShowcase}},
      {GetMouseCoin, AtCheese},
      {UpgradeTower, {.Window = "FocusMode", .Holds = IsInFocus(DonutFryer)}},
      {UpgradeAny, {"Home", "This button finds", "Home/UpgradeButton/Button"}},
      {GetTipBox, {"TipBox"}},
      {GetMagician, {"CheeseBox"}},
      {TakePhoto, {.Window = "FocusMode", .Holds = IsInFocus(DonutFryer)}},
      {WakeUpWorker, AtSleeper},
      {ClearSuddenQuest, AtSuddenQuest},
      {OpenCafe, {.Window = "WorldMap", .Holds = IsCafeSelected(NextCafe)}},
  };
  // The other two types have no guide, so no cafe may use them.
  EXPECT_EQ(ends.size() + 2, EnumValues<MainQuestType>().size());
  // Runs before any quest is followed, since FollowMainQuest overwrites types in this very table
  // and could hide a wrong one.
  for (auto& [cafe, quests] : DataContainer::Instance()->MainQuestDict)
    for (auto& [order, quest] : quests) EXPECT_TRUE(ends.contains(quest.QuestType)) << quest.QuestIndex;
  // UpgradeTower focuses the donut fryer, so that one stands already, and BuildTower needs a
  // different tower.
  for (auto& [type, end] : ends) FollowMainQuest(type, end, type == BuildTower ? ChocolateTank : DonutFryer);
  Game.PressBack();
  // A tower of another cafe cannot be built from here, so the guide shows the world map with that
  // cafe chosen.
  FollowMainQuest(BuildTower, {.Window = "WorldMap", .Holds = IsCafeSelected(NextCafe)}, DonutFryer, NextCafe);
}

TEST_F(GuidesTest, AMainQuestThatIsBlockedSaysWhy) {
  using enum MainQuestType;
  Game.Begin({.Fame = FameFor(ContentType::Showcase), .Towers = 2});
  // Sends the guest away, as one at the bar would turn the refusal into a finger on the brew
  // button.
  DripTower::Get()->SetCookable(false);
  FollowMainQuest(MakeDrip, {"Home", "Nobody is at the bar"});
  FollowMainQuest(SellShowcase, {.Window = "Home", .Toast = "The showcase is empty", .Arrow = MainShowcase});
  FollowMainQuest(GetMagician, {"Home", "The cheese box fills within"});
  FollowMainQuest(WakeUpWorker, {"Home", "Everybody is awake"});
  FollowMainQuest(ClearSuddenQuest, {"Home", OpensAt(ContentType::SuddenQuest)});
  FollowMainQuest(TakePhoto, {"Home", OpensAt(ContentType::Photo)});
  FollowMainQuest(UpgradeTower, {"Home", "First you need: Donut fryer"}, DonutFryer);
  for (auto type : {HireWorker, GetMouseCoin}) FollowMainQuest(type, {"Home", "First you need: Armchair"});
  for (auto type : {BuildTower, UpgradeAny}) {
    // Leaves exactly 50 coins, too few for either goal. It is repeated for each type because the
    // cafe may earn in between.
    Saved::CurrentCafe()->SubtractCoin(Saved::CurrentCafe()->Coin);
    Saved::CurrentCafe()->AddCoin({50, 0});
    FollowMainQuest(type, {"ShortCut"}, DonutFryer);
  }
  constexpr int allBeforeItGrows = 17, creamChurn = 10006;
  // Comes after the checks above, which rely on the armchair and the donut fryer not being there
  // yet.
  LateGame::AddTowers({.Towers = allBeforeItGrows});
  FollowMainQuest(BuildTower, {"Home", "That has to wait for the first renovation"}, creamChurn);
  // The same quest is now refused for the next reason: the renovation no longer blocks it, but the
  // lack of room does.
  Saved::CurrentCafe()->PrestigeCount = 1;
  FollowMainQuest(BuildTower, {"Home", "There is no free spot"}, creamChurn);
}

TEST_F(GuidesTest, AnIdlePlayerWithoutCoinsIsPointedToTheBar) {
  constexpr int donutFryerQuest = 1008;
  Game.Begin({.Towers = 2});
  QuestManager::Instance()->StartMainQuest(donutFryerQuest);
  Game.RunUntil(IsGuestWaiting, 300);
  // Takes the coins away after the wait, during which the cafe could have earned some.
  Saved::CurrentCafe()->SubtractCoin(Saved::CurrentCafe()->Coin);
  // No button is pressed; the finger must appear by itself within the limit of 10.
  Game.RunUntil([] { return PlayScript::Find("HighlightGuide_Screen") != nullptr; }, 10);
  Game.RunSeconds(0.3);
  ExpectFingerOn("InGame/Brew");

  SceneControl::ReloadCurrentCafeScene();
  // Waits until the new scene stands still with home on top, then expects the finger once more, so
  // the hint must work again after a reload.
  Game.RunUntil([] { return !SceneControl::IsSceneMoving() && UINavigation::IsCurrent(WindowName::Home); });
  Game.RunUntil([] { return PlayScript::Find("HighlightGuide_Screen") != nullptr; }, 10);
}

TEST_F(GuidesTest, TheFirstWaterTowerIsPointedOutWhileItIsAffordable) {
  constexpr int waterTowerQuest = 1004;
  Game.Begin({.Towers = 2});
  QuestManager::Instance()->StartMainQuest(waterTowerQuest);
  // Makes the tower affordable, which starts the guide without a press, so ExpectEnd is called
  // directly.
  Saved::CurrentCafe()->AddCoin(BigNumber(1, 5));
  Toast().Set("");
  ExpectEnd({.Window = "Home", .Finger = "Home/Facility/Button"});
  // With no coins left, the finger must be gone within 0.2 seconds, or it would point at something
  // the player cannot buy.
  Saved::CurrentCafe()->SubtractCoin(Saved::CurrentCafe()->Coin);
  Game.RunSeconds(0.2);
  EXPECT_FALSE(Game.IsShown("HighlightGuide_Screen"));
}

}  // namespace
