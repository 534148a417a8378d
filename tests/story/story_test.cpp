/*
 * Plays stories in a booted game and checks what the player sees, hears and can tap. The fixture
 * gets past the first story, then offers Play for lines written by a test and EndsByTaps to tap a
 * story through to its end. Other tests start a story of the real tables by the number of its
 * first line and follow its text or sound in small steps of time. The last two leave out the story
 * itself and place speakers and things on the stage directly.
 */
#include "game/progression/story/story_manager.h"

#include <gtest/gtest.h>

#include "game/app/assets/reference_containers.h"
#include "game/app/services/sound_manager.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/cats/special_cat.h"
#include "game/cafe/towers/tower_space.h"
#include "game/data/data_container.h"
#include "game/progression/story/story_actors.h"
#include "game/progression/story/story_event.h"
#include "game/progression/story/story_stage.h"
#include "game/save/models/story_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/windows/story/guide_spot.h"
#include "game/ui/windows/story/story_window_context.h"
#include "tests/loudest_within.h"
#include "tests/simulated_player.h"
#include "tests/story/own_story.h"

namespace {
// Plays lines written for the test, in the first cafe.
struct StoryTest : testing::Test {
  static constexpr int Story = OwnStory::FirstFree;
  TestGame Game;
  StoryTest() {
    Game.Boot();
    SimulatedPlayer(Game).Play(1.5);  // the first story is over
  }

  // Writes the lines from 9000 on and starts them. OwnStory first erases those of the last call:
  // after a story of three lines, one of two would otherwise still have the old 9002 behind it.
  void Play(const std::vector<DataTable::MainStory>& lines) {
    OwnStory story;
    for (auto& line : lines) story.AddLine(line).CameraType = CameraAnchorType::None;
    StoryManager::Instance()->PlayStory(StoryType::MainStory, 0, Story, true);
    Game.RunSeconds(0.3);
  }
  // Taps where the guide points, or else anywhere. A paused story waits for the player, so it is resumed.
  bool EndsByTaps(double patience = 20) {
    auto stories = StoryManager::Instance();
    // Each round takes 0.3 seconds, so the usual patience of 20 allows 67 taps or resumes.
    for (double waited = 0; waited < patience && stories->IsPlayingStory(); waited += 0.3) {
      if (stories->IsStoryPaused()) {
        // Resuming gets the test further even where a player would be stuck, so a missing window
        // has to be reported here.
        EXPECT_TRUE(UINavigation::Current()) << "there is nothing to tap";
        stories->ResumeStory(false, false);
      } else if (PlayScript::CanPress("TutorialGuide/Guide/Button"))
        PlayScript::Press("TutorialGuide/Guide/Button");
      else
        TestGame::TouchAnywhere();
      Game.RunSeconds(0.3);
    }
    // Callers only learn that the story hung, so the line and the window on top are named here.
    if (stories->IsPlayingStory())
      ADD_FAILURE() << "line " << stories->StoryIndex() << ", " << SimulatedPlayer::TopWindow();
    return !stories->IsPlayingStory();
  }
  // Also moves the game on by a thirtieth of a second, and the loops that count frames have no
  // other step. Call it once per frame and keep the result.
  static bool IsNextFrameHeard() { return LoudestWithin(1. / 30) > 0; }
};

TEST_F(StoryTest, EveryEventCanBeTappedThrough) {
  // A name that no event has must not hold up a story either.
  std::vector<std::string> events{"NoSuchEvent"};
  // Events with BeginAt are written with a number behind their name, so they get a 0.
  for (auto& event : Announced<StoryEvent>()) events.push_back(event.Name + (event.BeginAt ? "0" : ""));
  for (auto& event : events) {
    SCOPED_TRACE(event);
    DataTable::MainStory shown, told;
    shown.HighlightGuide = "Phone";
    told.Event = event;
    // The event begins after a line with a guide, and the empty last line shows that the story
    // goes on behind it.
    Play({shown, told, {}});
    ASSERT_TRUE(EndsByTaps());
    EXPECT_FALSE(UINavigation::ContainsWindow(WindowName::TutorialGuide));
    EXPECT_FALSE(UINavigation::ContainsWindow(WindowName::Story));
    EXPECT_TRUE(UINavigation::Current());
  }
}

TEST_F(StoryTest, EveryGuideCanBeTappedThrough) {
  for (auto type : EnumValues<GuideType>()) {
    SCOPED_TRACE(EnumName(type));
    DataTable::MainStory line;
    line.ClickGuide = EnumName(type);
    Play({line, {}});
    ASSERT_TRUE(EndsByTaps());
    Game.RunSeconds(0.5);
    // A guide may have led into another window, but the next one has to start from Home.
    UINavigation::PopUntil(WindowName::Home);
  }
}

TEST_F(StoryTest, TheFloorDoesNotMoveBelowTheMapThatAStoryOpens) {
  constexpr int mayWeStay = 600;
  StoryManager::Instance()->PlayStory(StoryType::MainStory, 0, mayWeStay, true);
  ASSERT_TRUE(EndsByTaps());
  Game.RunSeconds(2);
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "WorldMap");
  // The main camera's PanZoom moves the floor. It has to be off as long as the map is on top, and
  // on again once the map has been closed.
  auto& floor = *CameraManager::Instance()->GetCamera(CameraType::Main)->Object().Get<PanZoom>();
  EXPECT_FALSE(floor.IsEnabled());
  Game.PressBack();
  Game.RunSeconds(2);
  EXPECT_TRUE(floor.IsEnabled());
}

TEST_F(StoryTest, ACheckpointOfARemovedStoryIsForgotten) {
  constexpr int gone = 150;
  auto saved = Saved::Stories();
  // Leaves the save pointing at a line that is not in the tables. The call must start nothing and
  // put the index back to 0, which stands for no checkpoint.
  saved->SetWatchingMainStoryIndex(gone);
  StoryManager::Instance()->PlayUnwatchedNextForceStory();
  EXPECT_FALSE(StoryManager::Instance()->IsPlayingStory());
  EXPECT_EQ(saved->WatchingMainStoryIndex, 0);
}

TEST_F(StoryTest, ATapShowsTheTextUpToTheNextPause) {
  auto window = ContextOf<StoryWindowContext>();
  auto stories = StoryManager::Instance();
  stories->PlayStory(StoryType::MainStory, 0, 503, true);  // Half a cup. <pause=0.4>And if nobody comes?
  while (window->MessageMaxVisibleCharacters.Get() != 3) Game.RunSeconds(0.03);
  // The pause is a command within the text and is not shown.
  EXPECT_EQ(window->Message.Get(), "Half a cup. And if nobody comes?");
  TestGame::TouchAnywhere();
  Game.RunSeconds(0.2);
  // The tap jumps from 3 characters to 12: the 11 of "Half a cup." and the space before the pause.
  EXPECT_EQ(window->MessageMaxVisibleCharacters.Get(), 12) << "the pause still counts";
  // Now 0.6 seconds have passed since the tap, more than the pause of 0.4, so further letters must
  // have appeared.
  Game.RunSeconds(0.4);
  EXPECT_GT(window->MessageMaxVisibleCharacters.Get(), 12);
  EXPECT_EQ(stories->StoryIndex(), 503);
  Game.RunSeconds(2);
  EXPECT_TRUE(window->IsNextVisible.Get());
  // With the whole text shown, a tap no longer completes the line but leads to the next one.
  TestGame::TouchAnywhere();
  Game.RunSeconds(0.2);
  EXPECT_EQ(stories->StoryIndex(), 504);
}

TEST_F(StoryTest, SpeakersPauseBetweenTheirTones) {
  // Without the music, silence means that the speaker is silent.
  SoundManager::Instance()->SetVolume(SoundChannel::BGM, 0);
  StoryManager::Instance()->PlayStory(StoryType::MainStory, 0, 300, true);  // The old cup was never full.
  auto letters = [] { return ContextOf<StoryWindowContext>()->MessageMaxVisibleCharacters.Get(); };
  while (letters() != 1) Game.RunSeconds(0.03);
  // Counts the silent frames from the first letter to the last of the 27 characters. More than 4
  // means at least a sixth of a second.
  int silent = 0;
  while (letters() < 27) silent += !IsNextFrameHeard();
  EXPECT_GT(silent, 4);
}

TEST_F(StoryTest, EachRowOfPunctuationMarksSoundsLikeOne) {
  SoundManager::Instance()->SetVolume(SoundChannel::BGM, 0);
  // With the other clips muted, whatever is heard is a punctuation mark.
  for (auto& [sound, clip] : SoundReferenceContainer::Instance().AudioClipDict)
    if (sound != "Story_Punctuation") DataContainer::Instance()->SoundDict[sound].Volume = 0;
  constexpr int mayWeStay = 600;  // I have added "May we stay?", with two little boxes.
  StoryManager::Instance()->PlayStory(StoryType::MainStory, 0, mayWeStay, true);
  Mixer::Mix(SoundClipData::Rate);  // what was playing before
  std::vector<int> marks;           // the frames in which each can be heard
  // A heard frame after a silent one begins a new mark, and those that follow lengthen it. Heard,
  // heard, silent, heard gives 2 and 1.
  for (bool wasHeard = false; !ContextOf<StoryWindowContext>()->IsNextVisible.Get();) {
    bool isHeard = IsNextFrameHeard();
    if (isHeard && !wasHeard) marks.push_back(0);
    if (isHeard) marks.back()++;
    wasHeard = isHeard;
  }
  // The three rows are the opening quote, then the question mark, closing quote and comma
  // together, then the full stop. The middle one must sound no longer than a single mark.
  ASSERT_EQ(marks.size(), 3);
  EXPECT_EQ(marks, std::vector(3, marks[0]));
}

TEST_F(StoryTest, QuickTapsAtTheStartOfAStorySkipNoLine) {
  constexpr int whoLitTheLamp = 200;
  auto stories = StoryManager::Instance();
  stories->PlayStory(StoryType::MainStory, 0, whoLitTheLamp, true);
  while (ContextOf<StoryWindowContext>()->MessageMaxVisibleCharacters.Get() != 1) Game.RunSeconds(0.03);
  // Eight taps within 1.2 seconds, all of which the first line has to outlast.
  for (int tap = 0; tap < 8; tap++) {
    TestGame::TouchAnywhere();
    Game.RunSeconds(0.15);
  }
  EXPECT_EQ(stories->StoryIndex(), whoLitTheLamp);
}

TEST_F(StoryTest, SpeakersDoNotStandInsideTheColdBrew) {
  constexpr int seatOfColdBrew = 400;
  constexpr float halfOfIt = 3;
  using enum DataTable::StorySpeakerType;
  auto seat = TowerSpace::GetTowerSeat(seatOfColdBrew);
  // The seat is refreshed after the save has changed, so that the tower stands there before the
  // speakers enter.
  Saved::Towers()->AddTower(seatOfColdBrew, *DataContainer::Instance()->GetBuildOrder(TowerId::Dutch, 0));
  seat->RefreshTowerObject();
  for (auto speaker : {Partner, Sister}) {
    StoryActors::Enter(speaker);
    Game.Shot("cold_brew_and_" + EnumName(speaker));
    EXPECT_LT(StoryActors::Find(speaker)->Position().z, seat->Object().Position().z - halfOfIt) << EnumName(speaker);
  }
}

TEST_F(StoryTest, WhatAStoryBringsInGrowsAndShrinks) {
  constexpr int drizzle = 20000;
  // The first is long enough for growing or shrinking to finish, the second short enough to catch
  // a thing on its way.
  constexpr double whole = 0.4, half = 0.1;
  // Maps what Show is given to the object that it brings in. The last path lies inside the model
  // of cat 20000, so that cat is created before the loop.
  const std::map<std::string, std::string> paths = {{"Board", "Cats/story_things/Board"},
                                                    {"Lamp/Tin", "Cats/story_things/Lamp/Tin"},
                                                    {"Partner", "Cats/partner"},
                                                    {"open", "Cats/Cat_20000/Model/OpenUmbrella"}};
  auto cafe = CafeSceneManager::Instance();
  StoryActors::Enter(DataTable::StorySpeakerType::Partner);
  cafe->CreateSpecialCat(drizzle, 0);
  for (auto& [name, path] : paths) {
    SCOPED_TRACE(name);
    StoryStage::Show(name);
    Game.RunSeconds(whole);
    auto& thing = *cafe->Find(path);
    float size = thing.LocalScale.x;
    StoryStage::Show("-" + name);
    Game.RunSeconds(half);
    EXPECT_TRUE(thing.IsActive());
    EXPECT_LT(thing.LocalScale.x, size);
    // Called back while it is still shrinking, the thing has to return to its full size, not to
    // the one it had at that moment.
    StoryStage::Show(name);
    Game.RunSeconds(whole);
    EXPECT_EQ(thing.LocalScale.x, size) << "it was called back";
    StoryStage::Show("-" + name);
    Game.RunSeconds(whole);
    // Hidden things stay in the scene and can still be found, unlike after End, which removes
    // their parent as well.
    EXPECT_FALSE(thing.IsActive());
  }

  StoryStage::Show("Board");
  Game.RunSeconds(whole);
  StoryStage::End();
  Game.RunSeconds(half);
  EXPECT_TRUE(cafe->Find(paths.at("Board"))) << "the end of the story takes nothing away at once";
  Game.RunSeconds(whole);
  EXPECT_FALSE(cafe->Find("Cats/story_things"));
}

}  // namespace
