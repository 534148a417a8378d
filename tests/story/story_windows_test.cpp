#include <gtest/gtest.h>

#include "game/ui/windows/story/story_window_context.h"
#include "tests/simulated_player.h"
#include "tests/ui/window_ways.h"

namespace {

const WindowWays AllWays({
    .Feature = "story",
    .Windows =
        {
            {WindowName::Story},
            {WindowName::TutorialGuide},
        },
});

TEST(StoryWindowTest, AMainStoryDarkensOnlyWhatItDoesNotTalkAbout) {
  TestGame game;
  game.Boot();
  SimulatedPlayer(game).PlayToHome(0.25);
  auto window = ContextOf<StoryWindowContext>();
  auto dimming = [&] {
    UINavigation::Push(WindowName::Story);
    window->SetStory(DataTable::StoryType::MainStory, DataTable::MainStory(), false);
    return window->BackgroundColor.Get().A;
  };
  UINavigation::Push(WindowName::World);
  EXPECT_EQ(dimming(), 0.8f);
  UINavigation::PopAll();
  EXPECT_EQ(dimming(), 0);

  auto hasBars = [&](const char* guide) {
    DataTable::MainStory line;
    line.SpeakerType = DataTable::StorySpeakerType::Sister;
    line.ClickGuide = guide;
    window->SetLetterBoxShown(DataTable::StoryType::MainStory, line);
    return window->IsShowLetterBox.Get();
  };
  EXPECT_TRUE(hasBars(""));
  EXPECT_FALSE(hasBars("HomeShop")) << "they would hide the button";
}

}  // namespace
