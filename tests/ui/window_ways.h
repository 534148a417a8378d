#pragma once

#include "game/data/items/item.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "tests/test_game.h"
#include "tests/ui/unbound_members.h"

// How much the player has: next to nothing in the first cafe, a few towers in the second, more than fits anywhere.
ENUM(SaveSize, Little, Beginner, Huge)

// Opens a window as the game does, with something to show.
using Way = std::function<void(TestGame& game)>;

// Ways that many windows share.
namespace Ways {
void GoHome(TestGame& game);    // from anywhere, including other scenes
void Stay(TestGame& game);      // it is open at the start
Way Pushed(WindowName window);  // on top of the start
Way InPhone(WindowName window);
}  // namespace Ways

struct WayToWindow {
  WindowName Window;
  Way Open = Ways::Pushed(Window);
  std::vector<std::string> SparedButtons = {};  // parts of the paths of buttons that would end or block the game
};

struct FeatureWindows {
  std::string Feature;
  int Fame = 0;  // in the second cafe, at which the feature opens; if set, a little save also begins there
  std::function<void(TestGame& game, SaveSize size)> Prepare = {};  // once, at home: unlocks, and fills the save
  Way GoToStart = Ways::GoHome;  // before each window; leads to the scene of these windows
  std::vector<WayToWindow> Windows;
};

// Declared in tests/<feature>/<feature>_windows_test.cpp. Adds the tests "EveryWindow/<feature>.<size>": each window
// opens, has room for its texts in English and German, and logs no error when its buttons are pressed.
// With PICTURES=<folder> they save a picture of each window.
struct WindowWays {
  explicit WindowWays(FeatureWindows feature);
  static const std::vector<FeatureWindows>& All();  // the benchmarks open them too
};

// Huge amounts of each currency, for windows that list rewards.
std::vector<Item> HugePresents();
