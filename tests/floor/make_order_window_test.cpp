/*
 * Drives the order window of a menu tower by presses and compares the queue on screen with the
 * tower's own queue. Both tests reach it through the tower's focus mode, and check what is on top
 * after it closes or gives way to the skins.
 */
#include <gtest/gtest.h>

#include "game/cafe/towers/menu_tower.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "game/ui/windows/floor/make_order_window_context.h"
#include "tests/fame_for.h"
#include "tests/late_game.h"
#include "tests/simulated_player.h"

namespace {
TEST(MakeOrderWindowTest, ATowerTakesAnOrderForEachUnlockedPlace) {
  TestGame game;
  game.Boot();
  SimulatedPlayer player(game);
  player.PlayToHome(3);
  auto tower = dynamic_cast<MenuTower*>(Tower::GetAnyTower(20000));
  ASSERT_TRUE(tower);
  tower->OnClickObject();
  game.RunSeconds(1);
  auto focus = ContextOf<FocusModeWindowContext>();
  focus->PressMakeOrderButton();
  game.RunSeconds(1);
  // A story may open over the window and would take the presses, so it is tapped away first.
  while (player.TopWindow() == "Story") {
    TestGame::TouchAnywhere();
    game.RunSeconds(1);
  }
  ASSERT_EQ(player.TopWindow(), "MakeOrder");
  auto window = ContextOf<MakeOrderWindowContext>();
  auto& queue = window->OrderQueues;
  ASSERT_EQ(queue.Count(), 5);
  EXPECT_TRUE(queue[0]->IsEmpty.Get());
  EXPECT_TRUE(queue[1]->IsLocked.Get());

  // Only one frame passes here, so that the tower does not start the order yet.
  for (int i = 0; i < 2; i++) PlayScript::Press("MakeOrder/Layout/Recipe");
  // Two presses leave one order, because the first fills the only unlocked place and the second
  // finds no room.
  EXPECT_EQ(tower->MakeOrderQueue, std::vector{20000});
  EXPECT_TRUE(queue[0]->HasMenu.Get());
  game.RunSeconds(0.01);
  // Pressing a filled place takes its order back, on the tower as well as on screen.
  PlayScript::Press("MakeOrder/Queue/Place");
  EXPECT_TRUE(tower->MakeOrderQueue.empty());
  EXPECT_TRUE(queue[0]->IsEmpty.Get());

  // A locked place answers with a message naming what unlocks it.
  queue[1]->OnClick();
  game.Expect("SystemMessage/Label", "Menu planning, level 2");

  game.Press("MakeOrder/Close");
  EXPECT_EQ(player.TopWindow(), "FocusMode");
  EXPECT_TRUE(focus->IsMakeOrderActive.Get());
}

TEST(MakeOrderWindowTest, OpeningTheTowersSkinsClosesTheOrders) {
  LateGame game;
  // Enough fame for the interior content, whose skins are opened below.
  game.Begin({.Fame = FameFor(ContentType::Interior)});
  Tower::GetAnyTower(20000)->OnClickObject();
  game.RunSeconds(1);
  game.Reach("FocusMode/MakeOrder/Button");
  game.Reach("FocusMode/Skin/Button");
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Skin");
  EXPECT_FALSE(game.IsShown("FocusMode/Contents"));
}

}  // namespace
