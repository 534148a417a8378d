#include <gtest/gtest.h>

#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"
#include "tests/test_game.h"

namespace {

TEST(WindowStackTest, ADeadEndComesToTheTopOfWhatCoversTheOpenQuestion) {
  TestGame game;
  game.Boot();
  ContextControl::OpenConfirmPopup({.Title = "Question", .Text = "Go on?"});
  ASSERT_TRUE(UINavigation::Push(WindowName::Setting));
  ContextControl::OpenConfirmPopup({.Title = "Error", .Text = "The end", .IsDeadEnd = true});
  game.RunSeconds(1);
  ASSERT_TRUE(UINavigation::Current());
  EXPECT_EQ(UINavigation::Current()->WindowName, WindowName::Confirm);
  game.Expect("Confirm", "The end");
}

}  // namespace
