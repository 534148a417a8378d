#pragma once

#include "game/data/items/app.h"
#include "tests/test_game.h"

// How far the player has come in the second cafe.
struct LateStart {
  int Fame = 0;                 // everything that it unlocks is open
  int Towers = 7;               // in build order: seven include the donuts and the cold brew
  int MicePerTower = 2;         // at each ingredient tower
  std::set<int> UnseenStories;  // other main stories and hints up to this fame count as seen
};

// For tests of late features. It starts the real game, sets the save to what hours of play would lead to, and travels
// there:
//   LateGame game;
//   game.Begin({.Fame = 1300});
class LateGame : public TestGame {
 public:
  void Begin(const LateStart& start = {});        // ends at the second cafe's home screen, with little money
  void Restart(TimeSpan away = {});               // closes the game, and returns to the home screen
  void ComeBack(TimeSpan away = {});              // the same, but lets the game save before it closes
  static void AddTowers(const LateStart& start);  // adds start.Towers towers to the current cafe

  void ReachHome();                     // taps through title and stories, closes popups, and waits for the camera
  void Reach(const std::string& path);  // scrolls to the element, presses it, and lets the windows come to rest
  void Tap(const std::string& path);    // presses a visible element, and lets the windows come to rest
  void TapIn(const Context& cell, const std::string& button);
  void OpenApp(AppType app);                                                   // from the home screen, by the phone
  void RunUntil(const std::function<bool()>& condition, double seconds = 60);  // throws when the time runs out
};
