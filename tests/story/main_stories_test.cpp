/*
 * Takes the game through its automatic stories in one run, once for each way of watching. InOrder
 * sorts the conditions, and for each of them the test goes to the cafe, meets the condition with
 * SetOff and lets Watch play until the save says that the story has been seen. Game and player are
 * shared by the whole run, so each story starts from what the earlier ones have left, and the
 * first one that hangs ends the test.
 */
#include <gtest/gtest.h>

#include "game/app/scenes/scene_control.h"
#include "game/app/scenes/scene_loader.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/towers/tower.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "tests/errors_fail.h"
#include "tests/floor/free_seat.h"
#include "tests/late_game.h"
#include "tests/simulated_player.h"

// Plays all main stories that start automatically, by meeting the condition in the row of each.

namespace {

using DataTable::StoryUnlockCondition;

enum class Way { ToTheEnd, Skipped, LeftInTheMiddle };

StoryManager& Stories() { return *StoryManager::Instance(); }
bool IsWatched(int story) { return Saved::Stories()->HasWatchedMainStory(story); }

// A story that follows another is placed by the story it waits for, not by its own number. If
// story 9 follows story 5 in the same cafe, its key is (cafe, 5, true), right after (cafe, 5,
// false) of story 5 itself. Hard-coded rows are left out, as they give no condition that the test
// could meet.
std::vector<StoryUnlockCondition> InOrder() {
  std::vector<StoryUnlockCondition> conditions;
  for (auto& [key, condition] : DataContainer::Instance()->StoryUnlockConditionDict.at(StoryType::MainStory))
    if (condition.ConditionType != StoryConditionType::HardCoded) conditions.push_back(condition);
  auto placeOf = [](auto& condition) {
    bool followsAnother = condition.ConditionType == StoryConditionType::MainStoryEnd;
    return std::tuple(condition.CafeId, followsAnother ? condition.ConditionParam_0 : condition.StoryIndex,
                      followsAnother);
  };
  std::ranges::sort(conditions, {}, placeOf);
  return conditions;
}

struct MainStoriesTest : testing::TestWithParam<Way> {
  LateGame Game;
  SimulatedPlayer Player{Game, {"PopupHabit"}};
  ErrorsFail Errors;

  // Starts the game, up to the home screen or the first story.
  void Start(TimeSpan away = {}) {
    // Also used to restart a running game. The touches get past whatever comes before the home
    // screen, and the manager is asked for only once it exists, since this runs from the first
    // frames on.
    Game.Boot(away);
    Game.RunUntil([] {
      if (UINavigation::ContainsWindow(WindowName::Home)) return true;
      TestGame::TouchAnywhere();
      return StoryManager::HasInstance() && Stories().IsPlayingStory();
    });
  }

  void GoTo(int cafe) {
    if (SceneControl::CurrentCafeIndex() == cafe) return;
    Game.RunUntil([] { return !SceneLoader::IsSceneLoading(); });  // the map closes
    Saved::Cafes()->PurchaseCafe(cafe);
    SceneControl::ChangeToCafeScene(cafe);
    Player.PlayUntil([=] { return SceneControl::CurrentCafeIndex() == cafe && !SceneControl::IsSceneMoving(); });
    // Builds the basic towers that a newly entered cafe does not have yet; those already standing
    // are kept.
    for (int tower : {TowerId::Drip, TowerId::Water, TowerId::Milk})
      if (!Tower::GetAnyTower(tower)) Build(tower, 0);
  }

  // Needs a row for the current cafe with the same tower and sub-index, and a free seat. Without
  // either it does nothing, and the story that waits for the tower then runs out of patience in
  // Watch. The tower goes into the save first, and the seat then refreshes its object.
  void Build(int tower, int subIndex) {
    for (auto& [index, order] : DataContainer::Instance()->BuildOrderDict)
      if (order.CafeId() == SceneControl::CurrentCafeIndex() && order.TowerIndex == tower &&
          order.TowerSubIndex == subIndex)
        if (auto seat = FindFreeSeatFor(tower)) {
          Saved::Towers()->AddTower(seat->SeatIndex, order);
          seat->RefreshTowerObject();
        }
  }

  void SetOff(const StoryUnlockCondition& condition) {
    auto cafe = Saved::CurrentCafe();
    int param = condition.ConditionParam_0;
    switch (condition.ConditionType) {
      case StoryConditionType::ReachFame:
        // Adds just the difference: with 80 fame and a goal of 100 it adds 20, with 130 it adds 0
        // and takes nothing away.
        cafe->AddFame(std::max(0, param - cafe->Fame));
        return;
      case StoryConditionType::BuildTower:
        Build(param, condition.ConditionParam_1);
        return;
      case StoryConditionType::FocusTower:
        if (!Tower::GetTower(param, condition.ConditionParam_1)) Build(param, condition.ConditionParam_1);
        Tower::GetTower(param, condition.ConditionParam_1)->Focus(true);
        return;
      case StoryConditionType::MainQuestStart:
        QuestManager::Instance()->StartMainQuest(param);
        return;
      case StoryConditionType::MainQuestClear:
        // A quest counts as cleared when the one after it starts, so for quest 4 this starts quest
        // 5.
        QuestManager::Instance()->StartMainQuest(param + 1);
        SceneControl::ReloadCurrentCafeScene();
        return;
      case StoryConditionType::Renovation:
        cafe->AddPrestigeCount();
        SceneControl::ReloadCurrentCafeScene();
        return;
      case StoryConditionType::LaterDay:
        Start(std::chrono::days(condition.ConditionParam_1));
        return;
      default:
        return;  // already met
    }
  }

  // The crew came with a story, and only once.
  static void ExpectOneCrew(int cafe, int towerIndex) {
    // One worker comes with the tower and six with the story, 7 in all. If the story handed out
    // its crew twice, for instance after being left in the middle, there would be 13.
    constexpr int first = 1, crew = 6;
    for (auto& tower : Saved::Towers()->TowerModelDict)
      if (tower.CafeIndex == cafe && tower.TowerIndex == towerIndex) EXPECT_EQ(tower.WorkerCount, first + crew);
  }

  // Waits for the whole text of a line, if pictures are asked for, and takes one of each.
  bool IsAwaitingPicture() {
    if (!std::getenv("PICTURES") || GetParam() != Way::ToTheEnd) return false;
    auto& stories = Stories();
    if (!stories.IsPlayingStory() || stories.IsStoryPaused() || _shown == stories.StoryIndex()) return false;
    if (stories.IsClickGuideClickable && !CameraManager::Instance()->IsCameraMoving()) {
      _shown = stories.StoryIndex();
      Game.Shot(fmt::format("line_{:04}", _shown));
    }
    // True without a picture means that the line is not ready yet. Watch then lets time pass
    // without the player, who would otherwise tap the line away.
    return true;
  }

  void Watch(int story) {
    constexpr double patience = 300;
    constexpr int middle = 2;
    // Starts as true for the other two ways, so that they do not restart the game; for
    // LeftInTheMiddle it limits the restart inside the story to one.
    bool isLeft = GetParam() != Way::LeftInTheMiddle;
    constexpr double visit = 60;
    for (double waited = 0; !IsWatched(story); waited += 0.5) {
      if (waited > patience) {
        ADD_FAILURE() << "stuck in line " << Stories().StoryIndex() << ", on top is " << SimulatedPlayer::TopWindow();
        throw std::runtime_error("the tale does not go on");
      }
      auto playing = Stories().PlayingStory();
      bool isInTheMiddle = playing && playing->StoryIndex == story && PlaceOfLine(Stories().StoryIndex()) >= middle &&
                           !CameraManager::Instance()->IsCameraMoving();
      if (!isLeft && isInTheMiddle) {
        isLeft = true;
        Start();
      }
      // Comes true every 120 passes of half a second, at 60, 120 and so on. Halves are exact in a
      // double, so comparing the remainder with 0 works; a step such as 0.1 would break it.
      if (GetParam() == Way::LeftInTheMiddle && std::fmod(waited + 0.5, visit) == 0 && !playing)
        Start();  // each visit plays only one of the waiting stories
      if (IsAwaitingPicture()) {
        Game.RunSeconds(0.5, 0.1);
        continue;
      }
      if (GetParam() == Way::Skipped) Finger::Press("Story/SkipButton/Button");
      // Play counts in minutes, so this is the half second that the loop adds to the time waited.
      Player.Play(0.5 / 60);
    }
  }

 private:
  int _shown = 0;
};

TEST_P(MainStoriesTest, PlayFromFirstToLast) {
  Start();
  for (auto& condition : InOrder()) {
    SCOPED_TRACE(condition.StoryIndex);
    // The opening and stories that follow another start by themselves. Going home first would play
    // them before Watch looks.
    bool isUnderWay =
        condition.StoryIndex == StoryId::Opening || condition.ConditionType == StoryConditionType::MainStoryEnd;
    if (!isUnderWay) {
      Player.PlayToHome();
      GoTo(condition.CafeId);
      // A first-visit story is set off by entering the cafe, so the way home is left to Watch.
      if (condition.ConditionType != StoryConditionType::FirstVisit) Player.PlayToHome();
      SetOff(condition);
    }
    ASSERT_NO_THROW(Watch(condition.StoryIndex));
  }
  Player.PlayToHome();
  ExpectOneCrew(3, TowerId::Water);
  ExpectOneCrew(4, TowerId::Milk);
}

INSTANTIATE_TEST_SUITE_P(Ways, MainStoriesTest, testing::Values(Way::ToTheEnd, Way::Skipped, Way::LeftInTheMiddle));

}  // namespace
