/*
 * Raises the game's events at the moment when a scene has just been unloaded, and expects no
 * errors from listeners that still exist. A watcher object that outlives the scenes looks each
 * frame whether its scene is gone and then fires everything once. The test leaves a cafe and then
 * the roastery, so both kinds of scene are covered.
 */
#include <gtest/gtest.h>

#include "game/app/scenes/scene_control.h"
#include "game/app/scenes/scene_util.h"
#include "game/cafe/scenery/color_controller.h"
#include "game/logic/achievement_logic.h"
#include "game/logic/buff_logic.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/skin_logic.h"
#include "game/logic/time_manager.h"
#include "game/progression/skill_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/save_data_model_change_tracker.h"
#include "tests/boxes/box_steps.h"
#include "tests/errors_fail.h"
#include "tests/roastery/roastery_game.h"

namespace {

// Calls the function once for every value of the enum, so values added later are covered without a
// change here.
template <class E, class F>
void ForEach(F raise) {
  for (auto value : EnumValues<E>()) raise(value);
}

// Everything that a song, an ad, a friend, the clock or the server can trigger during a scene change.
void LetEverythingHappen() {
  auto& buffs = GameLogic::Buff();
  auto changes = SaveDataModelChangeTracker::Instance();
  ForEach<BuffType>([&](auto buff) { buffs.OnBuffActivated.Raise(buff); });
  ForEach<BuffType>([&](auto buff) { buffs.OnBuffDeactivated.Raise(buff); });
  ForEach<ContentType>([](auto content) { GameLogic::Content().OnContentUnlocked.Raise(content); });
  ForEach<ChangeEventType>([&](auto property) { changes->OnChanged.Raise(property, {}); });
  ForEach<SaveDataName>([&](auto table) { changes->OnTableChanged.Raise(table); });
  ForEach<ItemType>([](auto type) { Item::OnItemAdded(type).Raise({type, 1, 1}); });
  ForEach<SkillCasterType>([](auto caster) { SkillManager::Instance()->OnSkillChanged.Raise(caster); });
  ForEach<SkinType>([](auto type) { GameLogic::Skin().OnPresentPutOn.Raise(type); });
  ForEach<WindowName>([](auto window) { UINavigation::OnCurrentWindowChanged.Raise(window); });
  // True comes before false, so the last signal says that no story plays and the program is not
  // paused.
  for (bool isOn : {true, false}) {
    StoryManager::Instance()->OnStoryPlaying.Raise(isOn);
    Program::OnPaused.Raise(isOn);
  }
  // The seat number is derived from the cafe: cafe 1 gives 1000, its first seat number.
  int cafe = SceneControl::CurrentCafeIndex(), seat = cafe * 1000;
  ManagerDataModel::OnPlaced->Raise(cafe, seat, 0);
  ManagerDataModel::OnUnplaced->Raise(cafe, seat, 0);
  GameLogic::Cafe().OnPrestigeChanged.Raise(cafe, 1);
  GameLogic::Achievement().OnReceiveTrophy.Raise();
  TimeManager::Instance()->OnDailyReset.Raise();
  ColorController::OnRainChanged->Raise();
  SceneControl::OnCafeSceneChanged.Raise();
}

// The scene's objects still exist, but no longer find each other.
struct InLastFrameOf : Component {
  // The scene to wait for. Empty means that nothing is being watched, either because none was set
  // or because the events have already been raised.
  std::string Scene;
  void Frame() override {
    if (Scene.empty() || SceneUtil::IsSceneLoaded(Scene)) return;
    // Cleared before the events are raised, so they are not raised again in the next frame.
    Scene.clear();
    LetEverythingHappen();
  }
};

TEST(LastFrame, OfASceneIgnoresAllEvents) {
  RoasteryGame game;
  game.Begin({.Fame = RoasteryGame::Fame, .Towers = 12});
  ReceiveCheeseTruck();
  // Created after the setup and kept until the test ends, so it covers both scene changes.
  ErrorsFail errors;
  auto& object = SceneObject::Create("Watcher");
  // Without this the watcher would go away with the scene it is meant to watch.
  object.Keep();
  auto& watcher = object.Add<InLastFrameOf>();
  for (auto place : {"Cafe1", "Roastery"}) {
    watcher.Scene = place;
    // In the first round a cafe is loaded, so the way leads to the roastery and Cafe1 is left. In
    // the second no cafe is loaded, so the way leads back to cafe 1 and the roastery is left.
    if (SceneControl::IsCafeSceneUnloaded())
      SceneControl::ChangeToCafeScene(1);
    else
      SceneControl::ChangeToRoasteryScene();
    game.RunUntil([] { return !SceneControl::IsSceneMoving(); });
    // An empty name proves that the watcher saw the unloading; otherwise the test could pass
    // without raising anything.
    EXPECT_EQ(watcher.Scene, "") << "it was left";
  }
}

}  // namespace
