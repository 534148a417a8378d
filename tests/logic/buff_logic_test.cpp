/*
 * Checks how buffs are extended, announced, tied to a cafe and ended. The first two tests set the
 * rules' clock and save directly, while the last boots the real game twice to follow buffs from
 * one session into the next.
 */
#include "game/logic/buff_logic.h"

#include <gtest/gtest.h>

#include "game/logic/game_logic.h"
#include "tests/rule_test.h"
#include "tests/simulated_player.h"

namespace {
struct BuffLogicTest : RuleTest {};

TEST_F(BuffLogicTest, ExtendsARunningBuff) {
  auto& buffs = GameLogic::Buff();
  int told = 0;
  Listener listener;
  listener.Listen(buffs.OnBuffActivated, [&] { told++; });
  buffs.ActivateBuff(BuffType::Boost, 100);
  buffs.ActivateBuff(BuffType::Boost, 600);
  // The second activation adds to the time that is left: 100 and 600 seconds make 700.
  EXPECT_EQ(buffs.GetBuffExpiration(BuffType::Boost) - ServerClock::DateTimeUtcNow(), std::chrono::seconds(700));
  buffs.AddBuffTime(BuffType::Boost, 50);
  EXPECT_EQ(buffs.GetBuffExpiration(BuffType::Boost) - ServerClock::DateTimeUtcNow(), std::chrono::seconds(750));
  EXPECT_EQ(told, 2) << "more time is not announced";
  // This buff is not running yet, so adding time starts it and is announced, unlike the extension
  // above.
  buffs.AddBuffTime(BuffType::RemoveAd, 50);
  EXPECT_TRUE(buffs.IsBuffActivatedAndValid(BuffType::RemoveAd));
  EXPECT_EQ(told, 3);
  SetTime(13, 0, 0);
  EXPECT_FALSE(buffs.IsBuffActivatedAndValid(BuffType::Boost)) << "over, if not yet removed";
  // Time counts from now once a buff is over. The old end must not be extended.
  buffs.ActivateBuff(BuffType::Boost, 60);
  EXPECT_EQ(buffs.GetBuffExpiration(BuffType::Boost) - ServerClock::DateTimeUtcNow(), std::chrono::seconds(60));
}

TEST_F(BuffLogicTest, TheBandPlaysInOneCafe) {
  GameLogic::Buff().ActivateBuff(BuffType::Jazz, 100);
  Saved::Cafes()->SetCurrentCafeIndex(1);
  EXPECT_FALSE(GameLogic::Buff().IsBuffActivated(BuffType::Jazz));
}

TEST(BuffsOfARunTest, ABuffOfTheLastSessionEndsInThisOne) {
  TestGame game;
  game.Boot();
  SimulatedPlayer(game).Play(1);
  for (auto type : {BuffType::Boost, BuffType::Jazz}) GameLogic::Buff().ActivateBuff(type, 300);
  game.Run(1);  // until it is saved
  game.Boot(std::chrono::minutes(1));
  SimulatedPlayer(game).Play(1);
  std::set<BuffType> ended;
  Listener listener;
  listener.Listen(GameLogic::Buff().OnBuffDeactivated, [&](BuffType type) { ended.insert(type); });
  EXPECT_TRUE(GameLogic::Buff().IsBuffActivatedAndValid(BuffType::Jazz));
  // The 300 seconds shrink during the run before the save, the minute away and the second play.
  // Three more minutes outlast what is left, and the listener was added early enough to hear both
  // buffs end.
  game.RunSeconds(180);
  EXPECT_EQ(ended, (std::set{BuffType::Boost, BuffType::Jazz}));
}

}  // namespace
