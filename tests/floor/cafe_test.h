/*
 * Gives floor tests a running cafe in which the player has got as far as building the bar. SetUp
 * boots the game, lets a simulated player play until the bar stands, and waits on the home screen
 * until the camera rests. Tests then add towers with Build and pass time with RunUntil or the game
 * itself.
 */
#pragma once

#include <gtest/gtest.h>

#include "game/save/models/tower_data_model.h"
#include "tests/floor/free_seat.h"
#include "tests/simulated_player.h"

// A cafe in which only the bar is built.
class CafeTest : public testing::Test, public Listener {
 protected:
  void SetUp() override {
    _game.Boot();
    SimulatedPlayer player(_game);
    while (!Bar()) player.Play(1.0 / 60);
    player.PlayToHome();
    RunUntil([] { return !CameraManager::Instance()->IsCameraMoving(); });  // until then nothing can be tapped
    _game.RunSeconds(0.2);                                                  // and the home screen updates
  }
  DripTower* Bar() { return DripTower::Get(); }

  // Writes the tower and its workers into the save first and then has the seat show them, so no
  // window or price is involved. If the seat holds another kind of tower than T, the cast throws
  // std::bad_cast.
  template <class T>
  T& Build(int towerIndex, int workers = 0) {
    auto& seat = FreeSeatFor(towerIndex);
    Saved::Towers()->AddTower(seat.SeatIndex, *DataContainer::Instance()->GetBuildOrder(towerIndex, 0));
    if (workers) Saved::Towers()->GetTowerModel(seat.SeatIndex)->SetWorkerCount(workers);
    seat.RefreshTowerObject();
    _game.RunSeconds(0.1);
    return dynamic_cast<T&>(*seat.Tower);
  }

  // The condition is checked before each frame, so one that already holds costs no time. A failed
  // ASSERT leaves this method but not the test that called it.
  void RunUntil(const std::function<bool()>& condition, int seconds = 120) {
    for (int frame = 0; frame < seconds * 30 && !condition(); frame++) Program::Step(1.0 / 30);
    ASSERT_TRUE(condition()) << "within " << seconds << " seconds";
  }

  TestGame _game;
};
