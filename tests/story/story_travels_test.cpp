/*
 * Checks stories that belong to a cafe which needs a download before the player can go there.
 * SetUp buys that cafe and marks its first story as watched, so that it does not get in the way.
 * The tests wait for the question about the download, decline or confirm it, and then look at
 * whether a story plays or the question returns. Delays from Faults stretch the time in which
 * things could go wrong.
 */
#include <gtest/gtest.h>

#include "game/app/scenes/scene_control.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/cats/cat_book_window_context.h"
#include "tests/late_game.h"
#include "tests/simulated_player.h"
#include "tests/story/own_story.h"

namespace {

// Stories in a cafe that the player owns, but whose bundle is not on this phone yet.
struct StoryTravelsTest : testing::Test {
  static constexpr int Hill = 2, FirstStoryThere = 2000;
  LateGame Game;

  void SetUp() override {
    Game.Begin({.Fame = 3000});
    Saved::Cafes()->PurchaseCafe(Hill);
    Saved::Stories()->AddWatchedMainStoryIndex(FirstStoryThere);
  }
  // The delay is set globally and would otherwise slow down the tests that follow.
  void TearDown() override { Faults::Clear(); }

  static bool IsAsked() { return UINavigation::IsCurrent(WindowName::Confirm); }
  // Looks once a second, so that a question which arrives late is caught too. A failed assertion
  // leaves only this method, and the calling test goes on.
  void ExpectNoQuestion() {
    for (int second = 0; second < 10; second++) {
      Game.RunSeconds(1);
      ASSERT_FALSE(IsAsked()) << second;
    }
    EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Home));
  }
};

TEST_F(StoryTravelsTest, ThePlayerIsNotAskedAgainAfterDecliningTheDownload) {
  OwnStory story;
  story.AddLine();
  auto& info = DataContainer::Instance()->StoryInfoDict[StoryType::MainStory][story.Index];
  // OwnStory has put the story into the current cafe, so it is moved to the other one here.
  info.CafeId = Hill;
  info.IsForceWatch = true;
  Saved::Stories()->AddUnlockedMainStoryIndex(story.Index);
  Faults::Delay(3);  // the size of the download arrives late
  Game.RunUntil(IsAsked);
  Game.PressBack();
  ExpectNoQuestion();
}

TEST_F(StoryTravelsTest, TheStoryOfACatWaitsUntilThePlayerComes) {
  constexpr int comma = 20004, post = 2000401, firstStory = 100;
  Saved::Stories()->AddCatBookFeed(post);
  Saved::Stories()->AddUnlockedCatStoryIndex(comma, firstStory);
  auto hasWatched = [&] { return !Saved::Stories()->GetWatchedCatStoryIndex(comma).empty(); };
  auto watch = [&] {
    CatBookWindowContext::OpenPost(comma, post);
    Game.RunSeconds(1);
    Game.Press("CatBookProfile/Post/Watch");
    // If the second press asked a question of its own, it would turn up in ExpectNoQuestion after
    // the first was declined.
    Finger::Press("CatBookProfile/Post/Watch");  // twice, in a hurry
    Game.RunUntil(IsAsked);
  };
  watch();
  Game.PressBack();
  ExpectNoQuestion();
  EXPECT_FALSE(hasWatched());

  watch();
  Game.Press("Confirm/Buttons/Confirm");
  Game.RunUntil([] { return StoryManager::Instance()->IsPlayingStory(); });
  EXPECT_EQ(SceneControl::CurrentCafeIndex(), Hill);
  // Going back must not end the story once the player has travelled for it.
  Game.PressBack();
  Game.RunSeconds(3);
  EXPECT_TRUE(StoryManager::Instance()->IsPlayingStory());
  Game.ReachHome();
  EXPECT_TRUE(hasWatched());
}

TEST_F(StoryTravelsTest, NoStoryBeginsWhileThePlayerIsLeaving) {
  auto isPlaying = [] { return StoryManager::Instance()->IsPlayingStory(); };
  // Leaves a story to be resumed, which would begin at the first chance. While the slow departure
  // is under way it has to wait, and once the player declines to leave it may play.
  Saved::Stories()->SetWatchingMainStoryIndex(StoryId::Showcase);
  Faults::Delay(3);  // the size of the download arrives late
  SceneControl::ChangeToCafeScene(Hill);
  Game.RunUntil([&] { return IsAsked() || isPlaying(); });
  EXPECT_FALSE(isPlaying());
  Game.PressBack();
  Game.RunUntil(isPlaying);

  Faults::Clear();
  Game.Boot();
  Game.RunUntil([] { return UINavigation::IsCurrent(WindowName::Title); });
  Game.RunSeconds(1);
  Game.TouchAnywhere();
  Game.RunUntil([] { return UINavigation::IsCurrent(WindowName::Notice); });
  Input::FeedKey("Escape");
  Game.RunUntil([] { return UINavigation::IsCurrent(WindowName::Home); });
  SceneControl::ChangeToCafeScene(0);  // in the first moment at home
  // Stops at whichever comes first, the arrival or a story, so the check below tells which it was.
  Game.RunUntil([&] { return SceneControl::CurrentCafeIndex() == 0 || isPlaying(); });
  EXPECT_FALSE(isPlaying());
}

}  // namespace
