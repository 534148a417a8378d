#pragma once

#include <gtest/gtest.h>

#include "game/app/start/initializer.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/ui/ui_window.h"
#include "tests/simulated_player.h"

// How long the simulated player has played.
struct PlayTime {
  int Day = 1;
  int Seconds = 0;               // of play, in all visits
  std::map<int, int> DayOfCafe;  // the day on which each cafe opened

  double Minutes() const { return Seconds / 60.; }
  bool IsFirstHour() const { return Minutes() <= 60; }
  // Too new to expect much of: it opened today or yesterday.
  bool IsYoung(int cafe) const { return DayOfCafe.contains(cafe) && DayOfCafe.at(cafe) >= Day - 1; }
  std::string Text() const {
    return fmt::format("day {}, {}:{:02}:{:02}", Day, Seconds / 3600, Seconds / 60 % 60, Seconds % 60);
  }
};

// Watches the player for one kind of fault. It changes nothing, and keeps no references into the game, which is closed
// between visits.
class Watcher : public Listener {
 public:
  explicit Watcher(const PlayTime& now) : Now(now) {}
  virtual ~Watcher() = default;

  virtual void Glance() {}  // once a second
  virtual void AfterVisit() {}
  virtual void AfterLastDay() {}

  // Measurements for the diary.
  virtual std::vector<std::string> Findings() const { return {}; }

 protected:
  // The save is loaded, and the player is past the title.
  static bool IsInGame() { return Initializer::HasInstance() && Initializer::Instance()->IsInitialized; }

  // The window on top, followed by the line if it is a story.
  static std::string Place() {
    auto top = SimulatedPlayer::TopWindow();
    return top == "Story" ? fmt::format("{} {}", top, StoryManager::Instance()->StoryIndex()) : top;
  }

  // Includes windows outside the stack, such as loading screens, which are known only by the names of their objects.
  static std::vector<WindowName> ShownWindows() {
    std::vector<WindowName> windows;
    for (auto canvas : Canvas::All())
      if (auto window = canvas->Object().Get<UIWindow>(); window && window->IsShown())
        windows.push_back(ParseEnum<WindowName>(window->Object().Name).value_or(window->WindowName));
    return windows;
  }

  // Fails the test, once for each message. With PICTURES=<folder> it also saves a picture of the screen.
  void Complain(const std::string& fault) {
    if (!_faults.insert(fault).second) return;
    ADD_FAILURE() << Now.Text() << ": " << fault;
    if (auto folder = std::getenv("PICTURES")) PlayScript::Shot(fmt::format("{}/fault_{}s.png", folder, Now.Seconds));
  }

  const PlayTime& Now;

 private:
  std::set<std::string> _faults;
};
