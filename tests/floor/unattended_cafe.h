/*
 * Lets a simulated player build a cafe, then runs the game without further input, one second at a
 * time, while looking for faults. Each second feeds the watch on the mice, the memory and object
 * minima and the set of free rest places. A stuck mouse ends the run at once; the other verdicts
 * need the whole run and come after the loop.
 */
#pragma once

#include "game/cafe/mice/worker_mouse.h"
#include "game/cafe/towers/rest_tower.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "tests/allocated_bytes.h"
#include "tests/simulated_player.h"

// A player builds a cafe and then leaves it alone.
class UnattendedCafe {
 public:
  UnattendedCafe() {
    _game.Boot();
    SimulatedPlayer(_game).PlayToHome(12);
  }

  // Checks the cafe every second. Returns the first fault, or an empty text.
  std::string FaultAfter(int hours, double frame = 1. / 30) {
    constexpr auto Number = &SimulatedPlayer::Number;
    int seconds = hours * 3600;
    auto cafe = Saved::CurrentCafe();
    auto ofBar = DripTower::Get()->Income();  // nobody taps it
    // The promise is the yield at the start, less the bar's share, times the duration. It is not
    // updated, so a yield that changes during the run shows up as a deviation.
    double coins = Number(cafe->Coin),
           promised = Number(GameLogic::Cafe().YieldPerSecond(ItemType::Coin) - ofBar) * seconds;
    // For one hour the warm-up lasts 600 seconds, so early covers seconds 600 to 1799 and late
    // 1800 to 3599.
    int warmUp = seconds / 6, half = seconds / 2;
    // Minima ignore passing peaks: only a floor that rises from one half to the next counts as
    // growth.
    Least early, late;  // the least memory and objects in each half of the time
    for (int second = 0; second < seconds; second++) {
      _game.RunSeconds(1, frame);
      if (auto stuck = StuckMouse(second)) return fmt::format("a mouse is stuck: {}", EnumName(stuck->State));
      if (second >= warmUp) (second < half ? early : late).Note();
      if (second >= half) _freePlaces.insert(RestTower::GetEmptyRestTower());
    }
    if (_mice.size() < 3) return "there are too few mice to tell";
    for (auto tower : Tower::GetAll<RestTower>())
      if (!_freePlaces.contains(tower)) return "a rest place is never free";
    if (late.Objects > early.Objects) return fmt::format("{} objects too many", late.Objects - early.Objects);
    if (late.Bytes > early.Bytes + 100'000) return fmt::format("memory grew by {} bytes", late.Bytes - early.Bytes);
    double earned = Number(cafe->Coin) - coins;
    // A promise of zero makes the quotient infinite or NaN, the comparison false and the result a
    // fault.
    return std::abs(earned / promised - 1) < 0.02 ? "" : fmt::format("{} coins instead of {}", earned, promised);
  }

 private:
  struct Least {
    size_t Bytes = SIZE_MAX, Objects = SIZE_MAX;
    void Note() {
      Bytes = std::min(Bytes, AllocatedBytes());
      size_t objects = 0;
      for (auto scene : Scenes::Searched())
        for (auto& object : scene->Objects()) objects += CountOf(*object);
      Objects = std::min(Objects, objects);
    }
    static size_t CountOf(const SceneObject& object) {
      size_t count = 1;
      for (auto& child : object.Children()) count += CountOf(*child);
      return count;
    }
  };

  WorkerMouse* StuckMouse(int second) {
    constexpr int patience = 120;  // seconds
    for (auto mouse : Scenes::FindAll<WorkerMouse>()) {
      // An entry that exists is left as it is, so a mouse keeps the second at which its state last
      // changed: unchanged since second 40, it is reported at 160.
      auto& watched = _mice.try_emplace(mouse, mouse->State, second).first->second;
      bool isDozing = mouse->State == MouseState::Lazy;  // until somebody taps it
      if (isDozing || mouse->State != watched.first) watched = {mouse->State, second};
      if (second - watched.second >= patience) return mouse;
    }
    return nullptr;
  }

  TestGame _game;
  std::map<WorkerMouse*, std::pair<MouseState, int>> _mice;  // their state, and since when
  std::set<RestTower*> _freePlaces;
};
