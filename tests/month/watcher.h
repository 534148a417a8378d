#pragma once

#include <gtest/gtest.h>

#include "game/app/start/initializer.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/ui/ui_window.h"
#include "tests/simulated_player.h"

// How far the play has come.
struct PlayTime {
  int Day = 1;
  int Seconds = 0;               // played, in all visits
  std::map<int, int> DayOfCafe;  // on which each has opened

  double Minutes() const { return Seconds / 60.; }
  bool IsFirstHour() const { return Minutes() <= 60; }
  // What has opened since yesterday has only begun.
  bool IsYoung(int cafe) const { return DayOfCafe.contains(cafe) && DayOfCafe.at(cafe) >= Day - 1; }
  std::string Text() const {
    return fmt::format("day {}, {}:{:02}:{:02}", Day, Seconds / 3600, Seconds / 60 % 60, Seconds % 60);
  }
};

// Looks over the player's shoulder, for one kind of fault. It touches nothing, and keeps nothing of the game, which is
// closed between the visits.
class Watcher : public Listener {
 public:
  explicit Watcher(const PlayTime& now) : Now(now) {}
  virtual ~Watcher() = default;

  virtual void Glance() {}  // once a second
  virtual void AfterVisit() {}
  virtual void AfterLastDay() {}

  // What it has measured, for the diary.
  virtual std::vector<std::string> Findings() const { return {}; }

 protected:
  // The save is loaded, and the player is past the title.
  static bool IsInGame() { return Initializer::HasInstance() && Initializer::Instance()->IsInitialized; }

  // The window on top, and of a story also its line.
  static std::string Place() {
    auto top = SimulatedPlayer::TopWindow();
    return top == "Story" ? fmt::format("{} {}", top, StoryManager::Instance()->StoryIndex()) : top;
  }

  // Also those that stand outside the stack, such as the loading screens, which only their object names.
  static std::vector<WindowName> ShownWindows() {
    std::vector<WindowName> windows;
    for (auto canvas : Canvas::All())
      if (auto window = canvas->Object().Get<UIWindow>(); window && window->IsShown())
        windows.push_back(ParseEnum<WindowName>(window->Object().Name).value_or(window->WindowName));
    return windows;
  }

  // Fails the test, but only once for the same words. With PICTURES=<folder> it keeps what the screen shows.
  void Complain(const std::string& fault) {
    if (!_faults.insert(fault).second) return;
    ADD_FAILURE() << Now.Text() << ": " << fault;
    if (auto folder = std::getenv("PICTURES")) PlayScript::Shot(fmt::format("{}/fault_{}s.png", folder, Now.Seconds));
  }

  const PlayTime& Now;

 private:
  std::set<std::string> _faults;
};
