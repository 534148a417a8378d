#include "game/data/data_container.h"
#include "game/devtools/habit.h"
#include "game/devtools/habits/cafe_map.h"
#include "game/devtools/habits/tasks.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/floor/construct_window_context.h"
#include "game/ui/windows/world/cafe_opening.h"
#include "game/ui/windows/world/world_map_prestige_context.h"

namespace {

// Once the quests of a cafe are done, renovates it if everything is built, and buys the next one.
class WorldHabit : public Habit {
 public:
  WorldHabit() {
    Handle(WindowName::WorldMap, PlayOnMap);
    Handle(WindowName::PrestigeGuide, {"PrestigeGuide/Start", "PrestigeGuide/Next"});
    Handle(WindowName::Confirm, AgreeOnMap);
  }

  bool PlayAtHome() override { return WantedCafe() && Finger::Press("Home/WorldButton/Button"); }

 private:
  static bool IsAllBuilt() {
    auto window = ContextOf<ConstructWindowContext>();
    return std::ranges::all_of(
        std::array{&window->IngredientCell, &window->MenuCell, &window->MiscCell},
        [](auto cells) { return std::ranges::all_of(*cells, [](auto& cell) { return cell->IsAllBuild.Get(); }); });
  }

  static std::optional<int> WantedCafe() {
    if (Tasks::HasWorkHere()) return std::nullopt;
    int here = SceneControl::CurrentCafeIndex();
    if (IsAllBuilt() && GameLogic::Cafe().CanPrestige(here)) return here;
    if (!DataContainer::Instance()->CafeDict.contains(here + 1)) return std::nullopt;
    CafeOpening next(here + 1);
    if (next.IsPurchasable() && Item::HasEnough(next.Price)) return here + 1;
    return std::nullopt;
  }

  static bool PlayOnMap() {
    auto cafe = WantedCafe();
    if (!cafe) return false;
    auto window = ContextOf<WorldMapWindowContext>();
    if (window->IsPrestigePopUpActive.Get())
      return BoostRenovation(*window->WorldMapPrestige.Get()) || Finger::Press("WorldMap/PrestigePopup/Confirm");
    if (CafeMap::Select(*cafe)) return true;
    return Finger::Press(window->IsCurrentCafe.Get() ? "WorldMap/Panel/Prestige" : "WorldMap/Panel/Buy");
  }

  // Adds the ad and the gems, with which later renovations bring more tokens.
  static bool BoostRenovation(WorldMapPrestigeContext& renovation) {
    return !renovation.AreBothSelected.Get() && renovation.PrestigeCost.Get()->HasEnough.Get() &&
           Finger::Press("WorldMap/PrestigePopup/Both");
  }

  // Agrees to download a cafe, and to leave tokens behind.
  static bool AgreeOnMap() {
    return UINavigation::ContainsWindow(WindowName::WorldMap) && Finger::Press("Confirm/Buttons/Confirm");
  }
};
HABIT(WorldHabit)

}  // namespace
