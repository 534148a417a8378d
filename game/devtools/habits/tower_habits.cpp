#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/towers/tower.h"
#include "game/cafe/towers/tower_space.h"
#include "game/devtools/habit.h"
#include "game/devtools/habits/tasks.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/construct_window_context.h"

namespace {

BigNumber Coins() { return Saved::CurrentCafe()->Coin; }

// The cheapest tower that can be built, even if the coins for it are missing, or null.
ConstructCellContext* NextTower() {
  auto window = ContextOf<ConstructWindowContext>();
  ConstructCellContext* next = nullptr;
  for (auto cells : {&window->IngredientCell, &window->MenuCell, &window->MiscCell})
    for (auto& cell : *cells)
      if (cell->CanBuild.Get() && (!next || cell->Price() < next->Price())) next = cell.get();
  return next;
}

// Builds each tower as soon as the player can afford it, on the first free seat.
class BuildingHabit : public Habit {
 public:
  BuildingHabit() {
    Handle(WindowName::Construct, BuildTower);
    Handle(WindowName::UnderConstruction, ChooseSeat);
  }

  // The badge is also lit for a tower that a quest asks for, before the player can afford it.
  bool PlayAtHome() override { return PayableTower() && Finger::Press("Home/Facility/Badge"); }

 private:
  static ConstructCellContext* PayableTower() {
    auto tower = NextTower();
    return tower && tower->IsBuildable() ? tower : nullptr;
  }

  static bool BuildTower() {
    auto tower = PayableTower();
    if (!tower) return false;
    return Finger::PressIn(*tower, "ButtonSpace/Build/Button") || Finger::Press(TabOf(*tower));
  }

  static const char* TabOf(const ConstructCellContext& tower) {
    auto window = ContextOf<ConstructWindowContext>();
    auto isIt = [&](auto& cell) { return cell.get() == &tower; };
    if (std::ranges::any_of(window->IngredientCell, isIt)) return "Construct/Ingredient";
    return std::ranges::any_of(window->MenuCell, isIt) ? "Construct/Menu" : "Construct/Facility";
  }

  static bool ChooseSeat() {
    for (auto seat : Scenes::FindAll<TowerSpace>())
      if (seat->HasCircle() && Finger::TapOnFloor(seat->Object())) return true;
    return false;
  }
};
HABIT(BuildingHabit)

// Upgrades the cheapest tower, but saves for a new one if that takes under two minutes, or ten if little is missing.
class LevellingHabit : public Habit {
 public:
  LevellingHabit() : Habit(Eagerness::WhenIdle) {}

  void Watch() override {
    if (!CafeSceneManager::HasInstance()) return;  // still loading
    int cafe = SceneControl::CurrentCafeIndex();
    if (std::exchange(_cafe, cafe) != cafe) {  // each cafe has its own coins
      _coins = Coins();
      _earnedInMinute = {};
    }
    auto coins = Coins();
    _earnedInMinute = _earnedInMinute * (1 - Pause / 60) + (coins - _coins);  // a difference is never negative
    _coins = coins;
  }

  bool PlayAtHome() override {
    constexpr int quickTaps = 2;
    int taps = 0;
    while (taps < quickTaps && CanLevel() && Finger::Press("Home/UpgradeButton")) taps++;
    return taps > 0;
  }

 private:
  bool CanLevel() const { return !IsSavingForTower() && PlayScript::Find("Home/UpgradeButton/Button/Back"); }

  bool IsSavingForTower() const {
    auto tower = NextTower();
    if (!tower) return false;
    auto missing = tower->Price() - Coins();
    double patience = missing * 10 < tower->Price() ? 10 : 2;  // minutes
    return missing < _earnedInMinute * patience;
  }

  int _cafe = 0;
  BigNumber _coins;
  BigNumber _earnedInMinute;
};
HABIT(LevellingHabit)

// Follows the quest to the tower that it wants upgraded, whenever the player can afford the levels there.
class QuestTowerHabit : public Habit {
 public:
  QuestTowerHabit() {
    Handle(WindowName::FocusMode, [] {
      auto tower = TowerToLevel();
      return tower && tower->IsFocused && Finger::Press("FocusMode/LevelUp");
    });
  }

  bool PlayAtHome() override {
    constexpr int worthTheWay = 3;  // levels
    auto tower = TowerToLevel();
    if (!tower) return false;
    auto progress = QuestManager::Instance()->MainQuestProgress();
    int levels = std::min(worthTheWay, progress.Target - progress.Value);
    return tower->CalculateTotalCostForNextLevels(levels) <= Coins() && Finger::Press("Home/MainQuest/Guide");
  }

 private:
  static Tower* TowerToLevel() {
    if (!Tasks::QuestAsksFor(MainQuestType::UpgradeTower)) return nullptr;
    auto quest = QuestManager::Instance()->MainQuest();
    auto tower = Tower::GetTower(static_cast<int>(quest->Condition_1), static_cast<int>(quest->Condition_2));
    return tower && tower->Cost() <= Coins() ? tower : nullptr;
  }
};
HABIT(QuestTowerHabit)

}  // namespace
