/*
 * Brings the real game to a late state: it boots, writes progress straight into the save, and
 * travels through the scenes to an idle home screen. Begin prepares the first cafe and then the
 * second with the same helpers, which work on whichever cafe is current at the call, so the scene
 * change has to come between the two rounds. ReachHome is the shared way back from stories, popups
 * and the phone, and Restart and ComeBack end with it. Waits are bounded, and one that runs out
 * throws std::runtime_error.
 */
#include "tests/late_game.h"

#include "game/app/scenes/scene_control.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/towers/tower_space.h"
#include "game/data/data_container.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/phone_toast_context.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/main_window_context.h"
#include "tests/floor/free_seat.h"
#include "tests/simulated_player.h"

namespace {

constexpr int SecondCafe = 1;
constexpr double LongFrame = 0.25;         // seconds: nobody watches
constexpr double TapTime = 2 * LongFrame;  // a finger goes down in one frame and up in the next
constexpr double RestAfterTap = 0.6, FewFrames = 0.15;

// UnseenStories apart, stories of the first cafe are marked whatever fame they need, while one of
// the second cafe is left out if its ReachFame condition exceeds start.Fame. With a fame of 1300,
// a condition of 1300 is marked and one of 1301 is not.
void SeeStories(const LateStart& start) {
  auto data = DataContainer::Instance();
  for (auto& [key, story] : data->StoryInfoDict.at(StoryType::MainStory)) {
    auto condition = data->GetStoryUnlockCondition(StoryType::MainStory, 0, story.StoryIndex);
    bool needsMoreFame = condition && condition->CafeId == SecondCafe &&
                         condition->ConditionType == StoryConditionType::ReachFame &&
                         condition->ConditionParam_0 > start.Fame;
    if (story.CafeId > SecondCafe || needsMoreFame || start.UnseenStories.contains(story.StoryIndex)) continue;
    Saved::Stories()->AddUnlockedMainStoryIndex(story.StoryIndex);
    Saved::Stories()->AddWatchedMainStoryIndex(story.StoryIndex);
  }
}

// Skips to the first quest that needs a missing tower, or to the last quest.
void SkipQuests() {
  int cafe = SceneControl::CurrentCafeIndex();
  for (auto& [order, quest] : DataContainer::Instance()->MainQuestDict.at(cafe)) {
    // Written before the check below, so that the quest which stops the loop is itself the current
    // one.
    Saved::Quests()->SetMainQuestIndex(quest.QuestIndex, cafe);
    auto isIt = [&](auto& tower) {
      return tower.CafeIndex == cafe && tower.TowerIndex == quest.Condition_1 &&
             tower.TowerSubIndex == quest.Condition_2;
    };
    if (quest.QuestType == MainQuestType::BuildTower && std::ranges::none_of(Saved::Towers()->TowerModelDict, isIt))
      break;
  }
}

bool IsAtHome() {
  return UINavigation::IsCurrent(WindowName::Home) && !SceneControl::IsSceneMoving() &&
         !CameraManager::Instance()->IsCameraMoving();
}

}  // namespace

void LateGame::Begin(const LateStart& start) {
  Boot();
  for (int taps = 0; !UINavigation::ContainsWindow(WindowName::Home); taps++) {
    if (taps > 200) throw std::runtime_error("the door does not open");
    TouchAnywhere();
    RunSeconds(TapTime, LongFrame);
    if (StoryManager::HasInstance() && StoryManager::Instance()->IsPlayingStory()) break;
  }
  // The loop above can also end because the home window exists, before the story plays, so wait
  // for it here before it is killed.
  RunUntil([] { return StoryManager::Instance()->IsPlayingStory(); });
  StoryManager::Instance()->KillStory(false, false);

  auto cafes = Saved::Cafes();
  SeeStories(start);
  // A default LateStart gives the first cafe up to seven towers, whatever the test asked for.
  // SkipQuests has to follow, because it stops at the first BuildTower quest whose tower is not in
  // the save.
  AddTowers({});
  SkipQuests();
  cafes->GetCurrentCafeModel()->AddFame(DataContainer::Instance()->CafeDict.at(SecondCafe).RequireFame);
  cafes->PurchaseCafe(SecondCafe);
  SceneControl::ChangeToCafeScene(SecondCafe);
  ReachHome();

  AddTowers(start);
  SkipQuests();
  QuestManager::Instance()->Initialize();
  cafes->GetCurrentCafeModel()->AddFame(start.Fame);
  SceneControl::ReloadCurrentCafeScene();  // with everything that this fame unlocks on the floor
  ReachHome();
  PhoneToastContext::Shared()->Dispose();  // or they would cover the bar while the test begins
}

// Passes over towers that the save already has, so start.Towers counts additions and not the
// total. Fewer are added when the free seats run out.
void LateGame::AddTowers(const LateStart& start) {
  std::vector<TowerSpace*> seats;
  for (auto& [index, order] : DataContainer::Instance()->BuildOrderDict) {
    if (order.CafeId() != SceneControl::CurrentCafeIndex() || std::ssize(seats) == start.Towers) continue;
    auto isIt = [&](auto& tower) {
      return tower.CafeIndex == order.CafeId() && tower.TowerIndex == order.TowerIndex &&
             tower.TowerSubIndex == order.TowerSubIndex;
    };
    if (std::ranges::any_of(Saved::Towers()->TowerModelDict, isIt)) continue;
    auto free = FindFreeSeatFor(order.TowerIndex);
    if (!free) break;  // the floor has not grown yet
    auto& seat = *seats.emplace_back(free);
    Saved::Towers()->AddTower(seat.SeatIndex, order);
    if (KindOfTower(order.TowerIndex) == DataTable::TowerType::Ingredient)
      Saved::Towers()->GetTowerModel(seat.SeatIndex)->SetWorkerCount(start.MicePerTower);
    if (order.UnlockRecipe) Saved::Recipes()->UnlockRecipe(order.UnlockRecipe);
  }
  for (auto seat : seats) seat->RefreshTowerObject();
}

void LateGame::Restart(TimeSpan away) {
  Boot(away);
  ReachHome();
}

// Unlike Restart alone, this raises OnPaused and runs a frame first, so the game hears that it
// goes to the background.
void LateGame::ComeBack(TimeSpan away) {
  Program::OnPaused.Raise(true);
  RunSeconds(LongFrame);
  Restart(away);
}

void LateGame::ReachHome() {
  constexpr int patience = 400;
  // Home has to be idle in two checks in a row, half a second apart, since a single one could fall
  // between two windows. A check that fails sets the count back to zero.
  for (int calm = 0, taps = 0; calm < 2; taps++) {
    if (taps > patience)
      throw std::runtime_error("the home screen does not come; on top is " + SimulatedPlayer::TopWindow());
    RunSeconds(TapTime, LongFrame);
    calm = IsAtHome() ? calm + 1 : 0;
    // The two named buttons are tried before a blind tap, and a phone stays open while a story
    // does. In the last branch home is in the stack with neither of them, so whatever covers it is
    // popped.
    if (PlayScript::CanPress("Card/Later"))  // a story may ask for a review
      PlayScript::Press("Card/Later");
    else if (PlayScript::CanPress("TutorialGuide/Guide/Button"))
      PlayScript::Press("TutorialGuide/Guide/Button");
    else if (UINavigation::ContainsWindow(WindowName::Phone) && !UINavigation::ContainsWindow(WindowName::Story))
      UINavigation::ClosePhone();  // a tap on a toast has opened it
    else if (UINavigation::ContainsWindow(WindowName::Story) || !UINavigation::ContainsWindow(WindowName::Home))
      TouchAnywhere();
    else
      UINavigation::PopUntil(WindowName::Home);
  }
}

// Asks before the first frame, so a condition that already holds costs no game time.
void LateGame::RunUntil(const std::function<bool()>& condition, double seconds) {
  constexpr double frame = 0.1;
  for (double waited = 0; !condition(); waited += frame) {
    if (waited > seconds) throw std::runtime_error(fmt::format("it has not happened within {} seconds", seconds));
    RunSeconds(frame, frame);
  }
}

void LateGame::Tap(const std::string& path) {
  Press(path);
  RunSeconds(RestAfterTap, FewFrames);
}

void LateGame::TapIn(const Context& cell, const std::string& button) {
  if (!Finger::PressIn(cell, button)) throw std::runtime_error(button + " of a cell cannot be pressed");
  RunSeconds(RestAfterTap, FewFrames);
}

void LateGame::OpenApp(AppType app) {
  Reach("Home/PhoneButton");
  TapIn(*ContextOf<MainWindowContext>()->GetAppCellContext(app), "On/Button");
  RunSeconds(0.4);
}

void LateGame::Reach(const std::string& path) {
  if (!Finger::Press(path)) throw std::runtime_error(path + " cannot be pressed");
  RunSeconds(1);
}
