/*
 * Lets a cafe run for an hour without input and looks at it every second. No mouse may stay in one
 * state for 120 seconds, except while dozing, each rest tower has to turn up as empty, and the
 * coins have to grow as the income rate foretold at the start.
 */
#include <gtest/gtest.h>

#include "game/cafe/characters/worker_mouse.h"
#include "game/cafe/towers/rest_tower.h"
#include "tests/simulated_player.h"

namespace {

// A player builds a cafe and lays the phone down for an hour.
TEST(UnattendedCafeTest, EverybodyKeepsWorkingAndTheCoinsAreAsPromised) {
  constexpr auto Number = &SimulatedPlayer::Number;
  constexpr int hour = 3600, patience = 120;  // seconds
  TestGame game;
  game.Boot();
  SimulatedPlayer(game).Play(12);
  auto cafe = SaveDataContainer::Instance()->CafeDataModel()->GetCurrentCafeModel();
  double coins = Number(cafe->Coin), promised = Number(cafe->CalculateCoinIncomePerSecond()) * hour;

  struct Watched {
    MouseState State;
    int Since;
  };
  std::map<WorkerMouse*, Watched> mice;
  std::set<RestTower*> freeLately;
  for (int second = 0; second < hour; second++) {
    game.RunSeconds(1);
    for (auto mouse : Scenes::FindAll<WorkerMouse>()) {
      // try_emplace leaves a known mouse's record alone, so Since keeps the second of its last
      // change.
      auto& watched = mice.try_emplace(mouse, mouse->State, second).first->second;
      bool isDozing = mouse->State == MouseState::Lazy;  // until somebody taps it
      if (isDozing || mouse->State != watched.State) watched = {mouse->State, second};
      ASSERT_LT(second - watched.Since, patience) << "a mouse is stuck: " << EnumName(mouse->State);
    }
    // One call yields one tower, so the set gathers them over half an hour.
    if (second > hour / 2) freeLately.insert(RestTower::GetEmptyRestTower());
  }
  EXPECT_GE(mice.size(), 3);
  for (auto tower : Tower::GetAll<RestTower>()) EXPECT_TRUE(freeLately.contains(tower)) << "a place is never free";
  EXPECT_NEAR(Number(cafe->Coin) - coins, promised, promised * 0.02);
}

}  // namespace
