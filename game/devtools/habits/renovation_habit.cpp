#include "game/app/scenes/scene_control.h"
#include "game/cafe/towers/tower.h"
#include "game/devtools/habit.h"
#include "game/devtools/habits/cafe_map.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"

namespace {

// Renovates as often as possible: if any cafe is ready for another renovation, that comes before everything else. Then
// it holds the upgrade button while there are plenty of coins. As with other players, a cafe's first renovation waits
// until everything is built there. Once a cafe earns half as much again, the player saves for its last towers instead.
class GreedyRenovationHabit : public Habit {
 public:
  GreedyRenovationHabit() : Habit(Eagerness::AtOnce) {
    Handle(WindowName::WorldMap, [] {
      auto cafe = DueCafe();
      if (!cafe) return false;
      if (ContextOf<WorldMapWindowContext>()->IsPrestigePopUpActive.Get())
        return Finger::Press("WorldMap/PrestigePopup/Confirm");
      return CafeMap::Select(*cafe) || Finger::Press("WorldMap/Panel/Prestige");
    });
  }

  bool PlayAtHome() override {
    if (DueCafe()) return Finger::Press("Home/WorldButton/Button");
    if (!WantsMoreOf(SceneControl::CurrentCafeIndex())) return false;
    constexpr int aPause = 20;  // times that a held button repeats
    int levels = 0;
    while (levels < aPause && IsRich() && Finger::Press("Home/UpgradeButton")) levels++;
    return levels > 0;
  }

 private:
  static bool WantsMoreOf(int cafe) {
    constexpr int enough = 50;  // percent
    return GameLogic::Cafe().GetPrestigeCount(cafe) > 0 && GameLogic::Cafe().GetPrestigeIncomePercent(cafe) < enough;
  }

  static bool IsRich() {
    constexpr double plenty = 10;  // times the price
    auto tower = Tower::GetMinimumCostTower();
    return tower && Saved::CurrentCafe()->Coin >= tower->Cost() * plenty;
  }

  static std::optional<int> DueCafe() {
    for (auto& cafe : Saved::Cafes()->CafeModelDict)
      if (WantsMoreOf(cafe.Index) && GameLogic::Cafe().CanPrestige(cafe.Index)) return cafe.Index;
    return std::nullopt;
  }
};
HABIT(GreedyRenovationHabit)

}  // namespace
