#pragma once

#include <gtest/gtest.h>

#include "tests/simulated_player.h"

// A new game, played through its opening to the home screen.
struct NewCafeTest : testing::Test {
  TestGame Game;

  void SetUp() override {
    Game.Boot();
    SimulatedPlayer(Game).PlayToHome(1);
  }
};
