#include <gtest/gtest.h>

#include "game/app/scenes/scene_control.h"
#include "game/cafe/mice/worker_mouse.h"
#include "game/progression/quests/quest_manager.h"
#include "game/save/models/quest_data_model.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/windows/quests/onboarding_quest_window_context.h"
#include "game/ui/windows/system/system_message_window_context.h"
#include "tests/boxes/box_steps.h"
#include "tests/late_game.h"
#include "tests/simulated_player.h"

using namespace std::chrono_literals;

namespace {

// Where a guide ends.
struct End {
  std::string Window;
  std::string Toast = {};  // how it begins
  std::string Ring = {};   // around this element
};

struct GuidesTest : testing::Test {
  LateGame Game;

  static auto& Toast() { return ContextOf<SystemMessageWindowContext>()->Message; }

  void ExpectEnd(const End& end) {
    Game.RunSeconds(0.3);
    auto toast = Toast().Get();  // before others come
    Game.RunSeconds(1);
    Game.RunUntil([] { return !SceneControl::IsSceneMoving(); });
    Game.RunSeconds(0.3);
    EXPECT_EQ(SimulatedPlayer::TopWindow(), end.Window);
    EXPECT_TRUE(toast.starts_with(end.Toast)) << toast;
    if (end.Ring.empty()) return;
    auto ring = PlayScript::Find("HighlightGuide_Screen"), element = PlayScript::Find(end.Ring);
    ASSERT_TRUE(ring && element) << end.Ring;
    auto off = glm::abs(ring->Position() - element->Position());  // a finger points at the right end of what is wide
    EXPECT_TRUE(off.y < 20 && off.x < element->Get<Panel>()->Extent().x / 4) << end.Ring;
  }

  void FollowMission(OnboardingMission type, const End& end) {
    SCOPED_TRACE(EnumName(type));
    auto& missions = DataContainer::Instance()->OnboardingQuestDict;
    auto& mission = std::ranges::find_if(missions, [=](auto& entry) { return entry.second.QuestType == type; })->second;
    if (SceneControl::IsCafeSceneUnloaded()) SceneControl::ChangeToCafeScene(1);
    if (UINavigation::IsCurrent(WindowName::Photo)) Game.PressBack();
    Game.ReachHome();
    Game.Press("Home/OnboardingQuest/Button");
    Game.RunSeconds(0.3);
    Game.Press(fmt::format("OnboardingQuest/Day{}", mission.Day()));
    SaveDataContainer::Instance()->QuestDataModel()->SetOnboardingQuestValue(mission.QuestIndex, 0);
    Toast().Set("");
    for (auto cell : ContextOf<OnboardingQuestWindowContext>()->Missions.All())
      if (cell->MissionIndex() == mission.QuestIndex) cell->PressGrantButton();
    ExpectEnd(end);
    if (!end.Ring.empty()) Game.Shot("guide_" + EnumName(type));
  }

  void FollowMainQuest(MainQuestType type, const End& end) {
    SCOPED_TRACE(EnumName(type));
    Game.ReachHome();
    for (auto& [order, quest] : DataContainer::Instance()->MainQuestDict.at(1))
      if (quest.QuestType == type) QuestManager::Instance()->StartMainQuest(quest.QuestIndex);
    ASSERT_EQ(QuestManager::Instance()->MainQuest()->QuestType, type);
    Game.ReachHome();
    Toast().Set("");
    QuestManager::Instance()->StartQuestGuide();
    ExpectEnd(end);
  }
};

TEST_F(GuidesTest, EachMissionEndsAtWhatItMeansOrSaysWhyNot) {
  using enum OnboardingMission;
  Game.Begin({.Fame = 3500});
  LetTimePass(Game, 15min);
  QuestManager::Instance()->ForceAddSuddenQuest();
  const std::map<OnboardingMission, End> ends = {
      {CatbookLike, {"CatBookProfile", "", "CatBookProfile/Like"}},
      {ChangeSignBoard, {"AccountSettings", "", "AccountSettings/Logo"}},
      {ClearSuddenQuest, {"Home", "Tap the rush order", "Home/SuddenQuestButtons/Card"}},
      {DoBeanPackaging, {"RoastHome"}},
      {DoLogin, {"AccountSettings", "", "AccountSettings/SignIn"}},
      {DoRoasting, {"RoastHome"}},
      {DoSpecialOrder, {"CatBookProfile"}},
      {GetDutch, {"OfflineReward"}},
      {GetFreeGem, {"Shop"}},
      {GetFreePresent, {"Shop"}},
      {GetMagician, {"CheeseBox"}},
      {GetManager, {"ShopGacha"}},
      {GetMedal, {"OnboardingQuest", "Fame brings medals"}},
      {GetMouseCoin, {"Home"}},
      {GetTipBox, {"TipBox"}},
      {HireWorker, {"Worker"}},
      {InteriorGacha, {"OnboardingQuest", "After your first renovation"}},
      {MakeDrip, {"Home"}},
      {ManagerGacha, {"ShopGacha"}},
      {OpenNewCafe, {"Home", "", "Home/WorldButton"}},
      {PhotoAppLike, {"PhotoApp"}},
      {PlayManager, {"ManagerPlacementList"}},
      {PlayWorker, {"FocusMode", "Go on, tickle"}},
      {PutManager, {"ManagerPlacementList"}},
      {SetShowcase, {"Showcase"}},
      {SharePhoto, {"Photo"}},
      {TakePhotoAny, {"Photo"}},
      {TouchManagerButton, {"ManagerPlacementList"}},
      {UpgradeManager, {"ManagerList"}},
      {UpgradeManyTower, {"FocusMode"}},
      {UpgradeRecipe, {"OnboardingQuest", "Finer recipes"}},
      {UploadPhotoAppFeed, {"PhotoApp", "", "PhotoApp/FeedView/Bottom/New"}},
      {WatchSpecialStory, {"CatBookProfile", "", "CatBookProfile/Branches/Storylayout/Tale"}},
  };
  SaveDataContainer::Instance()->CafeDataModel()->GetCurrentCafeModel()->AddMouseCoin(BigNumber(1, 5), false);
  for (auto& [type, end] : ends) FollowMission(type, end);
}

TEST_F(GuidesTest, AMissionTellsWhatIsLockedAndTravelsToItsCafe) {
  using enum OnboardingMission;
  Game.Begin({.Fame = 500, .Towers = 2});
  FollowMission(CatbookLike, {"OnboardingQuest", "Opens at 2200 fame"});
  FollowMission(GetMagician, {"Home", "The cheese box is still filling"});
  FollowMission(WakeUpWorker, {"OnboardingQuest", "Everybody is awake"});
  for (auto type : {GetDutch, GetMouseCoin, UpgradeManyTower}) FollowMission(type, {"Construct"});

  Game.ReachHome();
  SceneControl::ChangeToCafeScene(0);
  FollowMission(GetTipBox, {"TipBox"});
  EXPECT_EQ(SceneControl::CurrentCafeIndex(), 1);
}

TEST_F(GuidesTest, AMainQuestEndsAtWhatItMeansOrSaysWhyNot) {
  using enum MainQuestType;
  Game.Begin({.Fame = 1600, .MicePerTower = 4});  // only in a crew of three one dozes
  FollowMainQuest(GetTipBox, {"TipBox"});
  FollowMainQuest(GetMagician, {"Home", "The cheese box is still filling"});
  FollowMainQuest(TakePhoto, {"FocusMode"});
  QuestManager::Instance()->ForceAddSuddenQuest();
  FollowMainQuest(ClearSuddenQuest, {"Home", "Tap the rush order", "Home/SuddenQuestButtons/Card"});

  Game.RunUntil([] { return std::ranges::count(Scenes::FindAll<WorkerMouse>(), MouseState::Lazy, &Mouse::State) > 0; },
                300);
  FollowMainQuest(WakeUpWorker, {"Home", "There it is"});
  EXPECT_TRUE(Game.IsShown("HighlightGuide_World"));
}

TEST_F(GuidesTest, TheFirstWaterTowerIsPointedAtWheneverItCanBePaid) {
  constexpr int waterTowerQuest = 1004;
  Game.Begin({.Towers = 2});
  QuestManager::Instance()->StartMainQuest(waterTowerQuest);
  auto cafe = SaveDataContainer::Instance()->CafeDataModel()->GetCurrentCafeModel();
  cafe->AddCoin(BigNumber(1, 5));
  ExpectEnd({"Home", "", "Home/Facility"});
  cafe->SubtractCoin(cafe->Coin);
  Game.RunSeconds(0.2);
  EXPECT_FALSE(Game.IsShown("HighlightGuide_Screen"));
}

}  // namespace
