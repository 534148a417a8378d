#include <gtest/gtest.h>

#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"
#include "tests/simulated_player.h"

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

// Whatever the player and the game do to the stack, its top window takes touches and the way home stays open.
TEST(WindowStackTest, AThousandRandomStepsNeverBreakTheStack) {
  TestGame game;
  game.Boot();
  SimulatedPlayer player(game);
  for (int i = 0; i < 20 && (i < 4 || player.TopWindow() != "Home"); i++) player.Play(0.25);
  ASSERT_EQ(player.TopWindow(), "Home");
  std::string last;
  Listener listener;
  listener.Listen(Log::OnWritten, [&](LogLevel level, const std::string& text) {
    if (level == LogLevel::Error) ADD_FAILURE() << "after " << last << ": " << text;
  });
  auto& windows = WindowContextContainer::Instance()->ValidWindows();
  for (int i = 0; i < 1000 && !testing::Test::HasFailure(); i++) {
    switch (int step = Random::Int(0, 4); step) {
      case 0: {
        auto name = windows[Random::Int(0, static_cast<int>(windows.size()))];
        last = "push " + EnumName(name);
        UINavigation::Push(name, {.HidesBefore = Random::Int(0, 2) == 0});
        break;
      }
      case 1:
        last = "pop";
        UINavigation::Pop();
        break;
      case 2:
        last = "back";
        Input::FeedKey("Escape");
        break;
      default: {
        vec2 point(Random::Real(0, 540), Random::Real(0, 960));
        last = fmt::format("touch {} {} on {}", point.x, point.y, player.TopWindow());
        PlayScript::Touch(point);
      }
    }
    game.RunSeconds(0.1);
    if (auto top = UINavigation::Current(); top && !top->IgnoresInteractable)
      EXPECT_TRUE(top->Object().Get<Group>()->IsInteractable) << "after " << last;
  }
  UINavigation::PopAll();
  UINavigation::ClosePhone();
  game.RunSeconds(1);
  EXPECT_EQ(player.TopWindow(), "Home");
}

}  // namespace
