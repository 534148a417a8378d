/*
 * Leads from the home screen to the map, or to the list of cafes when no cafe scene is loaded, and
 * ties the button to its badge, quests and story guides. OpenWorldMapWithAction is the common
 * path, and its action runs whether the map was opened, was there already or failed to load.
 * Actions that need the map therefore look it up themselves. Coming back to the home screen
 * unloads the map's scene.
 */
#include "game/ui/windows/world/world_button_context.h"

#include "game/app/scenes/scene_control.h"
#include "game/app/scenes/scene_loader.h"
#include "game/app/scenes/scene_name.h"
#include "game/cafe/world/tilemap_controller.h"
#include "game/logic/floor/grown_floor.h"
#include "game/progression/quests/quest_guide.h"
#include "game/progression/story/story_manager.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/notification_context.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/story/guide_spot.h"
#include "game/ui/windows/world/world_window_context.h"

FIELDS(WorldButtonContext, OpenWorldMap)

void WorldButtonContext::OpenWorldMapWithAction(Action onComplete) {
  if (SceneControl::IsCafeSceneUnloaded()) {
    UINavigation::Push(WindowName::World);
    if (onComplete) onComplete();
    return;
  }
  // Nothing new is started here, but the action still runs, because a caller may be waiting for
  // it.
  if (SceneControl::IsSceneMoving() || SceneLoader::IsSceneLoading() || SceneUtil::IsSceneLoaded(SceneName::WorldMap)) {
    if (onComplete) onComplete();
    return;
  }
  // This removes the home screen too, so both outcomes below must open a window: the map's after a
  // success, home after a failure.
  UINavigation::PopAll();
  Listen(SceneControl::LoadWorldMapScene(), [onComplete](bool isLoaded) {
    if (isLoaded)
      UINavigation::Push(WindowName::WorldMap);
    else
      UINavigation::OpenHome();
    // It runs after the push, so a window that the action puts on top lies above the map.
    if (onComplete) onComplete();
  });
}

void WorldButtonContext::ShowCafe(int cafeIndex) {
  OpenWorldMapWithAction([cafeIndex] {
    if (auto map = Scenes::FindFirst<TilemapController>())
      map->After(NextFrame(), [map, cafeIndex] { map->SelectCafeTile(cafeIndex); });
  });
}

// Closes the map whenever the player comes home, such as at the end of a story.
void WorldButtonContext::OnFocus() {
  HomePartContext::OnFocus();
  if (SceneUtil::IsSceneLoaded(SceneName::WorldMap) && !SceneLoader::IsSceneLoading())
    SceneControl::UnloadWorldMapScene();
}

namespace {

// A cafe can be bought, or waits for the player to come back.
class WorldMapNotificationContext : public NotificationContext {
  bool IsLit() override {
    auto window = ContextOf<WorldWindowContext>();
    if (!window || !IsUnlocked(ContentType::WorldMap)) return false;
    window->RefreshAllCafe();
    return window->IsCafePurchasable() || GrownFloor::IsAnyWorthAVisit();
  }
  RedDotCauses DependsOn() override { return {ChangeEventType::Fame, ChangeEventType::Manager, ChangeEventType::Cash}; }
};

// Cafe indices start at 0.
constexpr int SecondCafe = 1;

// Only a failed journey resumes the story here. After a success it stays paused when this routine
// ends.
Task<> TravelToSecondCafe() {
  StoryManager::Instance()->PauseStory();  // it continues there
  if (!co_await SceneControl::ChangeToCafeScene(SecondCafe)) StoryManager::Instance()->ResumeStory(false, true);
}

void OpenWorldMapForStory() {
  HomePartOf<WorldButtonContext>()->OpenWorldMapWithAction([] { UINavigation::PushToTop(WindowName::Story); });
}

void TravelUnlessUnderWay() {
  // The routine outlives the call, so a second press during the journey finds it set and starts no
  // other. It belongs to the story manager and does not depend on a window staying open.
  static const Static<Routine> s_travel;
  if (!*s_travel) *s_travel = StoryManager::Instance()->StartRoutine(TravelToSecondCafe());
}

// The card of the cafe shows what is missing.
void ShowCafeToOpen(const DataTable::MainQuest& quest) {
  // For this type of quest, the first condition holds the index of the cafe.
  HomePartOf<WorldButtonContext>()->ShowCafe(static_cast<int>(quest.Condition_0));
}
void PointAtButton() {
  if (NotificationContainerContext::IsActive(BadgeType::WorldMap)) QuestGuide::PointAt("Home/WorldButton");
}
void PointSoonAtButton() { QuestGuide::PointSoonAt("Home/WorldButton", QuestGuide::Moment); }

}  // namespace

ANNOUNCE(Badge::Of<WorldMapNotificationContext>(BadgeType::WorldMap));
ANNOUNCE(HomePart{.Layout = "world_button", .Place = HomePlace::Free, .Content = ContentType::WorldMap});
ANNOUNCE(GuideSpot{.Type = GuideType::WorldMap, .Path = "Home/WorldButton", .Click = OpenWorldMapForStory});
// The second cafe's page is set before the cell is looked up.
ANNOUNCE(GuideSpot{.Type = GuideType::WorldMapCafe1,
                   .Path = "World",
                   .Cell = CellOf<WorldCafeContext>([](auto& cafe) { return cafe.CafeId == SecondCafe; }),
                   .InCell = "MoveButton",
                   .BeforeLookUp = [] { ContextOf<WorldWindowContext>()->Page.Set(SecondCafe); },
                   .Click = TravelUnlessUnderWay});
ANNOUNCE(QuestWay{
    .Type = MainQuestType::OpenCafe, .Content = ContentType::WorldMap, .Lead = ShowCafeToOpen, .Hint = PointAtButton});
ANNOUNCE(MissionWay{.Type = OnboardingMission::OpenNewCafe, .Lead = PointSoonAtButton});
