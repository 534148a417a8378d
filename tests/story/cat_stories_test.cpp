/*
 * Plays each story of a cat three times: left after a few lines, watched to its end, and skipped.
 * Begin starts a story in its cafe, Watch and Skip drive it with touches, and both check at every
 * step that the speaker is where the camera looks. Between the runs the tests compare what the
 * save remembers, the gems paid and what is left on the stage. The list of cats is read from the
 * table file, and each cat becomes a test of its own.
 */
#include <gtest/gtest.h>

#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/cats/special_cat.h"
#include "game/cafe/scenery/keepsake.h"
#include "game/cafe/towers/drip_tower.h"
#include "game/data/data_container.h"
#include "game/progression/story/story_actors.h"
#include "game/progression/story/story_manager.h"
#include "game/progression/story/story_stage.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/story/story_window_context.h"
#include "tests/errors_fail.h"
#include "tests/late_game.h"
#include "tests/see_all_stories.h"
#include "tests/simulated_player.h"

using DataTable::StorySpeakerType;

namespace {

// Plays every story of a cat by touches, in the cafe where it takes place. For a picture of each line:
//   PICTURES=<folder> ./check 'Cats/CatStories*/20004'
class CatStories : public testing::TestWithParam<int> {
 protected:
  static constexpr double LongFrame = 0.25;

  void SetUp() override {
    Game.Begin({.Fame = 10000, .Towers = 99});
    // All cafes are bought, as a story may take place in any of them.
    for (auto& [index, cafe] : DataContainer::Instance()->CafeDict) Saved::Cafes()->PurchaseCafe(index);
    SeeAllStories();
  }

  static StoryManager& Stories() { return *StoryManager::Instance(); }
  // The item logic tells what is missing to a million, so with 999400 missing the player has 600.
  // This holds while the player owns less than a million.
  static double Gems() { return 1e6 - Item::NeedItem(Item(ItemType::Gem, 1e6))->Amount; }
  static bool IsWatched(const StoryInfo& story) {
    return Saved::Stories()->GetWatchedCatStoryIndex(story.StoryTypeParam).contains(story.StoryIndex);
  }

  void Begin(const StoryInfo& story) {
    Screen::SetSize(540, 1200);  // the narrowest screen
    Stories().PlayStory(story.StoryType, story.StoryTypeParam, story.StoryIndex, true);
    Game.RunSeconds(1);
    if (Game.IsShown("Confirm/Buttons/Confirm")) Game.Press("Confirm/Buttons/Confirm");  // downloads its cafe's bundle
    ASSERT_NO_THROW(Game.RunUntil([] { return Stories().IsPlayingStory(); })) << SimulatedPlayer::TopWindow();
    // A cafe that was never visited has no towers yet, so some are added for the story to play
    // among.
    if (!DripTower::Get()) LateGame::AddTowers({.Towers = 7});
    Game.RunSeconds(0.1);
    // The cat's own keepsake must be hidden while the story runs, or it would be seen twice.
    for (auto keepsake : Scenes::FindAll<Keepsake>())
      if (keepsake->CatIndex == GetParam())
        EXPECT_FALSE(keepsake->Object().Child(0)->IsActive()) << "the story brings its own";
  }

  // Watches the story to its end, or only this many lines.
  void Watch(const StoryInfo& story, int lines = INT_MAX) {
    constexpr double patience = 60;  // seconds for one line
    double waited = 0;
    // Compares the distance from the story's key, so a limit of 2 stops on the third line. The
    // default is never reached, and the story then runs until it ends by itself.
    for (int shown = 0; Stories().IsPlayingStory() && Stories().StoryIndex() - story.LocalKey != lines;) {
      // The waiting time starts again with each new line, so a long story may take longer than the
      // patience for one line.
      if (int line = Stories().StoryIndex(); line != std::exchange(shown, line)) waited = 0;
      ASSERT_LT(waited, patience) << "line " << shown;
      waited += 2 * LongFrame;
      ExpectSpeakerIsThere();
      // An unfinished line is not touched while pictures are taken, since a touch could hurry it
      // on before its picture is complete.
      if (std::getenv("PICTURES") && !TakePicture()) continue;
      TestGame::TouchAnywhere();
      Game.RunSeconds(2 * LongFrame, LongFrame);
    }
  }

  void Skip() {
    // Here the limit is for the whole story and not for one line, as skipping should end it soon.
    for (double waited = 0; Stories().IsPlayingStory(); waited += 2 * LongFrame) {
      ASSERT_LT(waited, 120) << "line " << Stories().StoryIndex();
      ExpectSpeakerIsThere();
      if (PlayScript::CanPress("Story/SkipButton/Button")) PlayScript::Press("Story/SkipButton/Button");
      TestGame::TouchAnywhere();  // a press of the button also counts as a tap
      Game.RunSeconds(2 * LongFrame, LongFrame);
    }
  }

  // A speaker may be outside, but not while the camera points at the speaker.
  static void ExpectSpeakerIsThere() {
    auto window = ContextOf<StoryWindowContext>();
    bool isHouseSpeaking = window->IsChatBoxVisible.Get() && !CameraManager::Instance()->IsCameraMoving();
    // With nobody speaking, or a house speaker while the camera still moves, there is nothing to
    // check yet.
    if (!window->IsCatChatBoxVisible.Get() && !isHouseSpeaking) return;
    auto& line = DataContainer::Instance()->CatStoryDict.at(Stories().StoryIndex());
    // Lines whose camera looks elsewhere say nothing about where the speaker has to be.
    if (line.CameraType != CameraAnchorType::Cat && line.CameraType != CameraAnchorType::OwnerAndCat) return;
    if (isHouseSpeaking) {
      EXPECT_TRUE(IsInPicture(StoryActors::Find(line.SpeakerType))) << "line " << line.LocalKey;
      return;
    }
    // The cat must not only exist but have arrived at its place before it speaks.
    auto cat = CafeSceneManager::Instance()->GetSpecialCat(line.SpeakerIndex);
    EXPECT_TRUE(cat && cat->IsReachTarget()) << "line " << line.LocalKey;
  }

  // Projects two points, 1.5 to each side of the speaker and 5 above its position, and wants both
  // within the width of the screen. The height on the screen is not checked. A speaker that is not
  // found counts as out of the picture.
  static bool IsInPicture(SceneObject* speaker) {
    constexpr float cheek = 1.5f, height = 5;
    return speaker && std::ranges::all_of(std::array{-cheek, cheek}, [&](float side) {
             auto place = Camera::Main()->WorldToScreen(speaker->Position() + vec3(side, height, 0));
             return place.x >= 0 && place.x <= Screen::Size().x;
           });
  }

  void ExpectNobodyIsLeft() {
    for (auto& cat : CafeSceneManager::Instance()->SpecialCats) EXPECT_FALSE(cat);
    EXPECT_TRUE(StoryStage::Clothes().empty());
  }

  // Waits for the complete line. If nobody speaks, later pictures replace earlier ones until the line ends.
  bool TakePicture() {
    // The story may end during this short run, so it is asked again before the current line is
    // looked up.
    Game.RunSeconds(0.1);  // the previous line disappears
    if (!Stories().IsPlayingStory()) return false;
    bool isComplete = ContextOf<StoryWindowContext>()->IsNextVisible.Get();
    bool isSilent =
        DataContainer::Instance()->CatStoryDict.at(Stories().StoryIndex()).SpeakerType == StorySpeakerType::None;
    // A complete line can appear before the camera has arrived, so the picture waits for it.
    if (isComplete) Game.RunUntil([] { return !CameraManager::Instance()->IsCameraMoving(); });
    if (isComplete || isSilent) Game.Shot(std::to_string(Stories().StoryIndex()));
    // Tells Watch whether it may touch the screen and go on.
    return isComplete;
  }

  LateGame Game;

 private:
  // Adds the current line to the message of an error. It is declared after the game, so it is
  // destroyed first and never outlives it.
  ErrorsFail _errors{[] { return fmt::format(", line {}", Stories().StoryIndex()); }};
};

TEST_P(CatStories, CanBeWatchedLeftAndSkipped) {
  std::vector<StoryInfo> stories;  // copies, as each start reads the tables again
  for (auto& [key, story] : DataContainer::Instance()->StoryInfoDict.at(StoryType::CatStory))
    if (story.StoryTypeParam == GetParam()) stories.push_back(story);
  for (auto& story : stories) {
    SCOPED_TRACE(story.LocalKey);
    Begin(story);
    constexpr int someLines = 2;
    // Leaving in the middle must not count as watched, and the restart must bring back no cats or
    // clothes from the story.
    Watch(story, someLines);
    Game.Restart();
    ExpectNobodyIsLeft();
    EXPECT_FALSE(IsWatched(story));

    Begin(story);
    // Read after the story has begun, so the difference at its end is just the reward.
    double gems = Gems();
    Watch(story);
    ExpectNobodyIsLeft();
    EXPECT_TRUE(IsWatched(story));
    EXPECT_EQ(Gems(), gems + story.RewardAmount_0);
    Game.ReachHome();

    // The story has been watched by now, so the gems must stay at the sum of the first reward.
    Begin(story);
    Skip();
    ExpectNobodyIsLeft();
    EXPECT_EQ(Gems(), gems + story.RewardAmount_0) << "it pays once";
    Game.ReachHome();
  }
}

// Reads the file, as no game runs yet when the tests are named.
std::set<int> CatsWithStories() {
  // A set keeps each cat once, however many stories it has. The names of the tests are made from
  // these numbers and have to be unique.
  std::set<int> cats;
  for (auto& story : Json::parse(std::ifstream(CONTENT_FOLDER "/tables/StoryInfo.json")))
    if (story["StoryType"] == "CatStory") cats.insert(story["StoryTypeParam"].get<int>());
  return cats;
}

INSTANTIATE_TEST_SUITE_P(Cats, CatStories, testing::ValuesIn(CatsWithStories()),
                         [](auto& cat) { return std::to_string(cat.param); });

}  // namespace
