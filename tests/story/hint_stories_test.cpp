#include <gtest/gtest.h>

#include "game/progression/story/story_manager.h"
#include "tests/simulated_player.h"

namespace {

TEST(HintStoriesTest, EachPlaysOnceAndLeavesItsWindowOpen) {
  TestGame game;
  game.Boot();
  SimulatedPlayer player(game, {"PopupHabit"});
  player.PlayToHome(1);
  auto stories = StoryManager::Instance();
  int hints = 0;
  for (auto& [key, story] : DataContainer::Instance()->StoryInfoDict.at(StoryType::MainStory)) {
    if (story.IsForceWatch) continue;
    if (story.StoryIndex == StoryId::BeanPackaging) continue;  // its guide leads on to another window
    SCOPED_TRACE(key);
    UINavigation::OpenPhone();
    stories->PlayOnceIfUnwatchedStory(StoryType::MainStory, 0, story.StoryIndex, false);
    ASSERT_TRUE(stories->IsPlayingStory());
    for (int taps = 0; taps < 20 && stories->IsPlayingStory(); taps++) {
      Finger::TouchAnywhere();
      game.RunSeconds(0.3);
    }
    ASSERT_FALSE(stories->IsPlayingStory());
    EXPECT_EQ(SimulatedPlayer::TopWindow(), "Main");
    stories->PlayOnceIfUnwatchedStory(StoryType::MainStory, 0, story.StoryIndex, false);
    EXPECT_FALSE(stories->IsPlayingStory());
    UINavigation::ClosePhone();
    hints++;
  }
  EXPECT_GT(hints, 0);
}

}  // namespace
