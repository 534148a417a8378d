#pragma once

#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/towers/drip_tower.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/cafe/towers/tower_space.h"
#include "game/data/data_container.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/construct_window_context.h"
#include "game/ui/windows/floor/in_game_window_context.h"
#include "game/ui/windows/floor/worker_window_context.h"
#include "tests/test_game.h"

// Plays as a patient beginner: takes what is offered, brews for each guest, levels the cheapest tower, and saves up for
// a new one when that takes less than two minutes.
class SimulatedPlayer {
 public:
  explicit SimulatedPlayer(TestGame& game) : _game(game) {}

  std::map<std::pair<int, int>, double> BuiltAt;  // tower and sub-index -> seconds of play

  static double Number(const BigNumber& amount) { return amount.Mantissa * std::pow(1000, amount.Exponent); }

  // A decision a second.
  void Play(double minutes) {
    for (double end = _seconds + minutes * 60; _seconds < end; _seconds++) {
      Decide();
      _game.RunSeconds(1);
      Count();
    }
  }
  static std::string TopWindow() {
    auto top = UINavigation::Current();
    return top ? EnumName(top->WindowName) : "";
  }

 private:
  void Decide() {
    static const std::map<std::string, const char*> answers = {{"LevelUp", "LevelUp/Confirm"},
                                                               {"ReceiveItem", "ReceiveItem/Confirm"},
                                                               {"TutorialGuide", "TutorialGuide/Guide/Button"},
                                                               {"Confirm", "Confirm/Confirm"},
                                                               {"Notice", "Notice/Close"},
                                                               {"FocusMode", "FocusMode/Cancel"}};
    auto top = TopWindow();
    if (top == "Home") return PlayAtHome();
    if (top == "OfflineReward")
      return Press(_game.IsShown("OfflineReward/Leave") ? "OfflineReward/Leave/Button" : "OfflineReward/Plain/Get");
    if (auto answer = answers.find(top); answer != answers.end())
      Press(answer->second);
    else
      PlayScript::Touch({270, 500});  // a story or the title goes on
  }
  void PlayAtHome() {
    if (_game.IsShown("Home/QuestComplete"))
      Press("Home/QuestComplete");
    else if (_game.IsShown("InGame/Brew"))
      Press("InGame/Brew");
    else if (auto& bubbles = WindowContextContainer::Instance()->Get<InGameWindowContext>()->InteractableBubbles;
             bubbles.Count() > 0)
      bubbles[0]->OnClick();  // it may lie beside the screen
    else if (!HireMouse() && !BuildTower() && _game.IsShown("Home/UpgradeButton"))
      LevelCheapestTower();
  }

  bool HireMouse() {
    for (auto tower : Tower::GetAll<IngredientTower>()) {
      if (!Make<WorkerCellContext>(*tower)->IsHirable()) continue;
      tower->AddWorker(false);
      return true;
    }
    return false;
  }

  // Also true while the player saves up for it.
  bool BuildTower() {
    auto window = WindowContextContainer::Instance()->Get<ConstructWindowContext>();
    window->RefreshTowerList();
    ConstructCellContext* next = nullptr;
    for (auto cells : {&window->IngredientCell, &window->MenuCell, &window->MiscCell})
      for (auto& cell : *cells)
        if (cell->CanBuild.Get() && (!next || cell->Price() < next->Price())) next = cell.get();
    if (!next) return false;
    if (!next->IsBuildable()) return Number(next->Price() - Coins()) < _income * 120;
    int tower = next->TowerIndex();
    auto kind = DataContainer::Instance()->GetTowerData(tower)->Type;
    next->SelectConstructTower();
    for (auto seat : Scenes::FindAll<TowerSpace>())
      if (seat->SeatType == kind && !seat->Tower) {
        seat->OnClickObject();
        BuiltAt[{tower, Tower::GetCount(tower) - 1}] = _seconds;
        return true;
      }
    throw std::runtime_error("there is no seat for the new tower");
  }
  void LevelCheapestTower() {
    if (auto tower = Tower::GetMinimumCostTower(); tower && tower->Cost() <= Coins()) Press("Home/UpgradeButton");
  }

  // A finger that meets something else on its way tries again later.
  static void Press(const char* path) {
    try {
      PlayScript::Press(path);
    } catch (const std::exception& error) {
      Log::Info("{}", error.what());
    }
  }
  static BigNumber Coins() { return SaveDataContainer::Instance()->CafeDataModel()->GetCurrentCafeModel()->Coin; }

  void Count() {
    if (!CafeSceneManager::HasInstance()) return;  // still loading
    constexpr double memory = 60;                  // seconds
    auto coins = Number(Coins()), earned = std::max(0.0, coins - std::exchange(_coins, coins));
    _income += (earned - _income) / memory;
  }

  TestGame& _game;
  double _seconds = 0, _income = 0, _coins = 0;
};
