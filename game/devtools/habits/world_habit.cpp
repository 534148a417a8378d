#include "game/app/scenes/scene_control.h"
#include "game/cafe/world/tilemap_controller.h"
#include "game/data/data_container.h"
#include "game/devtools/habit.h"
#include "game/devtools/habits/tasks.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/world/cafe_opening.h"
#include "game/ui/windows/world/world_map_window_context.h"

namespace {

// Once the quests of a cafe are done: renovates it when it can, buys the next one, and moves there.
class WorldHabit : public Habit {
 public:
  WorldHabit() {
    Handle(WindowName::WorldMap, PlayOnMap);
    Handle(WindowName::PrestigeGuide, {"PrestigeGuide/Start", "PrestigeGuide/Next"});
    Handle(WindowName::Confirm, AgreeOnMap);
  }

  bool PlayAtHome() override { return WantedCafe() && Finger::Press("Home/WorldButton/Button"); }

 private:
  static bool HasWorkHere() {
    auto quests = QuestManager::Instance();
    return (quests->MainQuest() && !Tasks::QuestAsksFor(MainQuestType::OpenCafe)) ||
           !quests->SpecialOrderQuests.empty();
  }

  static std::optional<int> WantedCafe() {
    if (HasWorkHere()) return std::nullopt;
    int here = SceneControl::CurrentCafeIndex();
    if (WorldMapWindowContext::CanPrestige(here)) return here;
    if (!DataContainer::Instance()->CafeDict.contains(here + 1)) return std::nullopt;
    CafeOpening next(here + 1);
    if (next.IsPurchased || (next.IsPurchasable() && Item::HasEnough(next.Price))) return here + 1;
    return std::nullopt;
  }

  static bool PlayOnMap() {
    auto cafe = WantedCafe();
    if (!cafe) return false;
    auto window = ContextOf<WorldMapWindowContext>();
    if (window->IsPrestigePopUpActive.Get()) return Finger::Press("WorldMap/PrestigePopup/Confirm");
    if (!window->IsContentsActive.Get()) return TapOnMap(*cafe);
    if (window->CafeIndex.Get() != *cafe) return Finger::Press("WorldMap/Panel/Fold");
    if (window->IsCurrentCafe.Get()) return Finger::Press("WorldMap/Panel/Prestige");
    return Finger::Press("WorldMap/Panel/Buy") || Finger::Press("WorldMap/Panel/Move");
  }

  static bool TapOnMap(int cafeIndex) {
    auto map = Scenes::FindFirst<TilemapController>();
    if (!map) return false;
    auto camera = map->CameraController->Object().Get<Camera>();
    PlayScript::Touch(vec2(camera->WorldToScreen(map->TryGetCafeTileObject(cafeIndex)->Object().Position())));
    return true;
  }

  // To the download of a cafe, and to leaving tokens behind.
  static bool AgreeOnMap() {
    return UINavigation::ContainsWindow(WindowName::WorldMap) && Finger::Press("Confirm/Buttons/Confirm");
  }
};
HABIT(WorldHabit)

}  // namespace
