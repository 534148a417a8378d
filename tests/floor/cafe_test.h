#pragma once

#include <gtest/gtest.h>

#include "game/save/models/tower_data_model.h"
#include "tests/simulated_player.h"

// A cafe that has nothing yet but its bar.
class CafeTest : public testing::Test, public Listener {
 protected:
  void SetUp() override {
    _game.Boot();
    SimulatedPlayer player(_game);
    while (!Bar()) player.Play(1.0 / 60);
    player.PlayToHome();
    RunUntil([] { return !CameraManager::Instance()->IsCameraMoving(); });  // until then nothing can be tapped
  }
  DripTower* Bar() { return DripTower::Get(); }

  template <class T>
  T& Build(int towerIndex, int workers = 0) {
    auto towers = Saved::Towers();
    auto build = DataContainer::Instance()->GetBuildOrder(towerIndex, 0);
    for (auto seat : Scenes::FindAll<TowerSpace>()) {
      if (seat->SeatType != DataContainer::Instance()->GetTowerData(towerIndex)->Type || seat->IsBuilt()) continue;
      towers->AddTower(seat->SeatIndex, *build);
      if (workers) towers->GetTowerModel(seat->SeatIndex)->SetWorkerCount(workers);
      seat->RefreshTowerObject();
      _game.RunSeconds(0.1);
      return dynamic_cast<T&>(*seat->Tower);
    }
    throw std::runtime_error("no seat is free");
  }

  void RunUntil(const std::function<bool()>& condition, int seconds = 120) {
    for (int frame = 0; frame < seconds * 30 && !condition(); frame++) Program::Step(1.0 / 30);
    ASSERT_TRUE(condition()) << "within " << seconds << " seconds";
  }

  TestGame _game;
};
