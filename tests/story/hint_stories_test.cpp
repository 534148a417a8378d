/*
 * Plays stories that explain something along the way and checks the state they leave behind. The
 * first test takes the rows of the main story table that are not forced on the player, taps
 * through each over the open phone and then asks for it again, which must start nothing. The
 * second clicks the floor boxes while their stories are still unseen and expects a full box, its
 * window on top and a free filling.
 */
#include <gtest/gtest.h>

#include "game/cafe/boxes/cheese_box.h"
#include "game/cafe/boxes/speed_boost_box.h"
#include "game/cafe/boxes/tip_box.h"
#include "game/logic/boxes/speed_boost_logic.h"
#include "game/progression/story/story_manager.h"
#include "tests/fame_for.h"
#include "tests/late_game.h"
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
    // At most 20 taps, 0.3 seconds apart, give a story about 6 seconds. One that hangs ends the
    // loop and fails in the assertion below instead of blocking the test.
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
  // Fails if the filters above leave no story to play, when the loop would prove nothing.
  EXPECT_GT(hints, 0);
}

// The hint says that the box is full, so the first filling is free.
TEST(HintStoriesTest, AHintFillsTheBoxThatItExplains) {
  LateGame game;
  game.Begin({.Fame = FameFor(ContentType::Roasting),
              .UnseenStories = {StoryId::TipBox, StoryId::SpeedBoost, StoryId::CheeseBox}});
  auto meet = [&](FloorBox* box, const std::string& window) {
    ASSERT_TRUE(box) << window;
    game.RunSeconds(2);  // the camera comes to rest
    box->OnClickObject();
    // The story starts some time after the click; without this wait the loop below could find
    // nothing playing and end at once.
    game.RunUntil([] { return StoryManager::Instance()->IsPlayingStory(); });
    for (int taps = 0; taps < 40 && StoryManager::Instance()->IsPlayingStory(); taps++) {
      if (StoryManager::Instance()->IsClickGuideClickable) game.Shot(fmt::format("hint_{}_{}", window, taps));
      Finger::TouchAnywhere();
      game.RunSeconds(0.5);
    }
    game.RunSeconds(1);
    EXPECT_EQ(SimulatedPlayer::TopWindow(), window);
    EXPECT_TRUE(box->IsFull) << window;
    game.Shot("after_hint_" + window);
    game.ReachHome();
  };
  meet(TipBox::Get(), "TipBox");
  EXPECT_TRUE(TipBox::Get()->Logic().IsFreeAd);
  CheeseBox::Get()->Logic().ForceFill();  // the others open when they are full
  meet(CheeseBox::Get(), "CheeseBox");
  EXPECT_TRUE(CheeseBox::Get()->Logic().IsFreeAd);
  SpeedBoostBox::Get()->Logic().ForceFill();
  meet(SpeedBoostBox::Get(), "SpeedBoostBox");
  EXPECT_TRUE(SpeedBoostBox::Get()->Logic().IsFreeAd);
}

}  // namespace
