#pragma once

#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/towers/drip_tower.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/cafe/towers/tower_space.h"
#include "game/data/data_container.h"
#include "game/devtools/simulated_beginner.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/construct_window_context.h"
#include "game/ui/windows/floor/in_game_window_context.h"
#include "game/ui/windows/floor/worker_window_context.h"
#include "tests/test_game.h"

// Lets a simulated beginner play a test's game for some time.
class SimulatedPlayer {
 public:
  // If habits are named, as in {"HiringHabit"}, the player has only these.
  explicit SimulatedPlayer(TestGame& game, const std::vector<std::string>& onlyHabits = {})
      : _game(game), _beginner(onlyHabits) {}

  // Calls `afterSecond` after each second of the game. A swipe is always finished.
  void Play(double minutes, const std::function<void()>& afterSecond = {}) {
    for (double played = 0; played < minutes * 60 || Finger::IsSwiping(); played++) {
      _beginner.AfterFrame(1);
      _game.RunSeconds(1, Frame);
      if (afterSecond) afterSecond();
    }
  }
  // Plays for at least this long, and then until the player is at home.
  void PlayToHome(double minutes = 0) {
    Play(minutes);
    PlayUntil([] { return UINavigation::IsCurrent(WindowName::Home); });
  }
  // Throws if it takes longer than `patience` minutes.
  void PlayUntil(const std::function<bool()>& isDone, double patience = 5) {
    constexpr double glance = 1 / 60.;
    for (double played = 0; !isDone(); played += glance) {
      if (played > patience) throw std::runtime_error("the player does not get there; on top is " + TopWindow());
      Play(glance);
    }
  }

  static double Number(const BigNumber& amount) { return amount.Mantissa * std::pow(1000, amount.Exponent); }
  static std::string TopWindow() {
    auto top = UINavigation::Current();
    return top ? EnumName(top->WindowName) : "";
  }

 private:
  static constexpr double Frame = 0.1;  // seconds: long plays need no smooth picture
  TestGame& _game;
  SimulatedBeginner _beginner;
};
