#include "game/ui/windows/mail/post_window_context.h"

#include <gtest/gtest.h>

#include "game/save/models/manager_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "tests/simulated_player.h"

namespace {

TEST(PostWindowTest, ThePresentOfTheFirstStartCanBeReceivedOnce) {
  TestGame game;
  game.Boot();
  SimulatedPlayer player(game);
  player.PlayToHome(1);
  auto save = SaveDataContainer::Instance();
  int gems = save->ResourceDataModel()->Gem();

  UINavigation::OpenPhone();
  UINavigation::Push(WindowName::Post, {.HidesBefore = true});
  game.RunSeconds(1);
  EXPECT_EQ(ContextOf<PostWindowContext>()->PostCells.Count(), 4) << "with the ad and two of the server";
  game.Press("Post/ReceiveAll/Button");
  game.RunSeconds(1);
  EXPECT_EQ(player.TopWindow(), "ReceiveItem");
  EXPECT_EQ(save->ResourceDataModel()->Gem(), gems + 520);
  EXPECT_TRUE(save->ManagerDataModel()->ManagerModelDict.Find(12010));
  game.Press("ReceiveItem/Confirm");
  game.RunSeconds(1);
  EXPECT_FALSE(game.IsShown("Post/ReceiveAll/Button"));
}

}  // namespace
