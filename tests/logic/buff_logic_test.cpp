#include "game/logic/buff_logic.h"

#include <gtest/gtest.h>

#include "game/logic/game_logic.h"
#include "tests/simulated_player.h"

namespace {

TEST(BuffLogicTest, ABuffOfTheLastSessionEndsInThisOne) {
  TestGame game;
  game.Boot();
  SimulatedPlayer(game).Play(1);
  for (auto type : {BuffType::Boost, BuffType::Jazz}) GameLogic::Buff().ActivateBuff(type, 300);
  game.Run(1);  // saved meanwhile
  game.Boot(std::chrono::minutes(1));
  SimulatedPlayer(game).Play(1);
  std::set<BuffType> ended;
  Listener listener;
  listener.Listen(GameLogic::Buff().OnBuffDeactivated, [&](BuffType type) { ended.insert(type); });
  EXPECT_TRUE(GameLogic::Buff().IsBuffActivatedAndValid(BuffType::Jazz));
  game.RunSeconds(180);
  EXPECT_EQ(ended, (std::set{BuffType::Boost, BuffType::Jazz}));
}

}  // namespace
