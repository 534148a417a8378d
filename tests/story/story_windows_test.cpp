/*
 * Checks how the story window looks beside other windows and that the portraits of its speakers
 * can be told apart. The tests set lines on the window's context directly, without playing a
 * story.
 */
#include <gtest/gtest.h>

#include "game/cafe/cats/cat.h"
#include "game/cafe/looks/portraits.h"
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

TEST(StoryWindowTest, AMainStoryDimsWindowsButNotTheFloorOrItsGuide) {
  TestGame game;
  game.Boot();
  SimulatedPlayer(game).PlayToHome(0.25);
  auto window = ContextOf<StoryWindowContext>();
  // Opens the story on top of whatever is there, so the result depends on what lies below: 0.8
  // over the World window, and 0 once the others are closed and only the floor is left.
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

TEST(StoryWindowTest, EachSpeakerHasADifferentFaceForEachMood) {
  using enum DataTable::StorySpeakerType;
  TestGame game;
  game.Boot();
  std::set<std::string> faces;
  auto moods = EnumValues<CatEmotion>();
  for (auto speaker : {Owner, Partner, Sister})
    for (auto mood : moods) {
      auto portrait = PortraitOfSpeaker(speaker, EnumName(mood));
      // The set spans all speakers and moods, so insert fails on a picture that any earlier pair
      // has already used.
      EXPECT_TRUE(faces.insert(portrait.Pixels()).second) << EnumName(speaker) << " " << EnumName(mood);
      // Setting PICTURES to a folder also saves the portraits there, to be looked at.
      if (auto folder = std::getenv("PICTURES"))
        Files::Write(fmt::format("{}/{}_{}.png", folder, EnumName(speaker), EnumName(mood)), portrait.Png());
    }
}

}  // namespace
