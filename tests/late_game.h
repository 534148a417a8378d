#pragma once

#include "game/data/items/app.h"
#include "tests/test_game.h"

// How far the player has come in the second cafe.
struct LateStart {
  int Fame = 0;                 // what it unlocks is open
  int Towers = 7;               // the first ones of the build order: these reach up to the donuts and the cold brew
  int MicePerTower = 2;         // at each ingredient tower
  std::set<int> UnseenStories;  // all other main stories up to that fame count as seen, also the features' hints
};

// The game for tests of what comes late. It takes the real start, sets the save to where hours of play would have led,
// and travels there:
//   LateGame game;
//   game.Begin({.Fame = 1300});
class LateGame : public TestGame {
 public:
  void Begin(const LateStart& start = {});  // ends at the home screen of the second cafe; the purse is a beginner's
  void Restart(TimeSpan away = {});         // closes the game and comes back to the home screen
  void ComeBack(TimeSpan away = {});        // the same, but the game has time to save as it goes
  static void AddTowers(const LateStart& start);  // so many more, in the cafe that is loaded

  void ReachHome();  // taps through title and stories, closes what has popped up, and waits for the camera
  void Reach(const std::string& path);  // scrolls to the element, presses it, and lets the windows come to rest
  void Tap(const std::string& path);    // presses what is in sight, and lets the windows come to rest
  void TapIn(const Context& cell, const std::string& button);
  void OpenApp(AppType app);                                                   // from the home screen, by the phone
  void RunUntil(const std::function<bool()>& condition, double seconds = 60);  // throws when the time is over
};
