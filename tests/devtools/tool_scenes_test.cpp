/*
 * Boots the developer scenes and works them as a person would, with keys and buttons, then reads
 * their labels and the log. The fixture sorts what is logged into Errors and Notes, Open boots a
 * scene by name, and TearDown fails a test that leaves an error behind.
 */
#include <gmock/gmock.h>

#include "game/data/data_container.h"
#include "game/devtools/debug_story.h"
#include "game/devtools/harnesses/test_manager_gacha.h"
#include "game/progression/story/story_text.h"
#include "tests/on_screen.h"
#include "tests/test_game.h"

namespace {

using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

struct ToolScenesTest : testing::Test, Listener {
  TestGame Game;
  std::vector<std::string> Notes, Errors;

  ToolScenesTest() {
    Listen(Log::OnWritten, [this](LogLevel level, const std::string& text) {
      (level == LogLevel::Error ? Errors : Notes).push_back(text);
    });
  }
  // A test that provokes an error on purpose must take it out with std::exchange, which hands over
  // the messages and leaves Errors empty for this check.
  void TearDown() override { EXPECT_THAT(Errors, testing::IsEmpty()); }

  void Open(const std::string& scene) {
    Game.Scene = scene;
    Game.Boot();
  }
  void PressKey(const std::string& key) {
    Input::FeedKey(key);
    Game.RunSeconds(0.1);
  }
  static std::string TextOf(const std::string& path) { return OnScreen(path, true).Get<Label>()->Shown(); }
};

TEST_F(ToolScenesTest, TheStoryDebuggerStepsThroughTheLinesInAnyLanguage) {
  Open("debug_story");
  auto& debugger = *Scenes::FindFirst<DebugStory>();
  for (auto [key, line] : {std::pair("Left", 100), {"Right", 101}, {"Right", 102}, {"Left", 101}}) {
    PressKey(key);
    EXPECT_EQ(TextOf("Story/Debug"), fmt::format("MainStory : {}", line));
  }
  Game.Shot("debug_story_main");
  debugger.StoryIndex = 501;
  debugger.NavigateStory();
  Game.Expect("Story/SystemBox", "Back soon. Keep it warm.");
  Game.Shot("debug_story_note");
  debugger.StoryIndex = StoryId::Opening;

  Game.Press("Choose");
  Game.Press("Inspector/StoryType/More");
  Game.Press("Inspector/NavigateStory");
  EXPECT_THAT(std::exchange(Errors, {}), testing::ElementsAre("CatStory 0, Index 100 is not found."));
  PressKey("Right");
  EXPECT_EQ(TextOf("Story/Debug"), "MainStory : 502") << "nothing has changed";

  auto lines = DebugStory::GetStoryList(DataTable::StoryType::CatStory);
  auto& last = static_cast<const DataTable::CatStory&>(*lines.back());
  debugger.StoryParamIndex = last.CatIndex;
  debugger.StoryIndex = last.StoryIndex;
  Game.Press("Inspector/NavigateStory");
  // Right on the last line stays there; the Left below then goes one line back, which is why the
  // German text is looked up with LocalKey - 1.
  PressKey("Right");
  EXPECT_EQ(TextOf("Story/Debug"), fmt::format("CatStory : {} - {}", last.CatIndex, last.StoryIndex));
  PressKey("Left");
  Game.Press("Inspector/Language/More");
  Game.Press("Inspector/OnLanguageChanged");
  auto german = Localization::TextIn(fmt::format("CatStory/{}", last.LocalKey - 1), "German");
  Game.Expect("Story", WithoutStoryCommands(german));
  Game.Shot("debug_story_cat");

  for (size_t i = 0; i < lines.size(); i++) PressKey("Left");  // each of them can be shown
}

TEST_F(ToolScenesTest, TheStoryDebuggerBeginsAtTheFirstLineOrSaysWhatIsMissing) {
  Open("test_compression");
  SceneObject::Create("Without a window").Add<DebugStory>();
  Game.RunSeconds(0.1);
  EXPECT_THAT(std::exchange(Errors, {}), testing::ElementsAre(HasSubstr("no view-model")));

  auto& stage = SceneObject::Create("Stage").Add<ContextHolder>();
  stage.Set(Context::Create("StoryWindowContext"));
  auto& debugger = SceneObject::Create("Debugger").Add<DebugStory>();
  debugger.StoryWindowContextHolder = stage;
  debugger.StoryIndex = 99'999;
  Game.RunSeconds(0.1);
  EXPECT_EQ(TextOf("Story/Debug"), "MainStory : 100");
}

TEST(StoryTextTest, LosesItsCommandsAndKeepsItsMarkup) {
  EXPECT_EQ(WithoutStoryCommands("< pause = 1>Hot <b>milk</b><x sound=y>"), "Hot <b>milk</b><x sound=y>");
}

TEST_F(ToolScenesTest, TheAssetStoreTesterComparesEveryTable) {
  Open("asset_store_tester");
  Game.RunSeconds(5);
  Game.Shot("asset_store_tester");
  EXPECT_THAT(Notes, testing::IsSupersetOf({"AssetStore Test A", "AssetStore Test B"}));
  auto tables = Files::List(CONTENT_FOLDER "/tables", ".json");
  for (auto& [path, time] : tables)
    EXPECT_THAT(Notes, testing::Contains(
                           StartsWith("[TEST] Loaded: " + std::filesystem::path(path).stem().string() + ", True\n[")));
}

TEST_F(ToolScenesTest, TheListExerciseAddsTurnsAndRemovesCells) {
  Open("list_exercise");
  // B on the empty list does nothing, five presses of A add cells 1 to 5, and the last B takes one
  // away, which leaves 1 2 3 4.
  for (auto button : {"B", "A", "A", "A", "A", "A", "B"}) Game.Press(fmt::format("Buttons/{}", button));
  EXPECT_FALSE(Game.IsShown("Buttons/D")) << "the list is not shown";
  Game.Press("Buttons/Toggle");
  Game.Expect("Cells", "1 2 3 4");
  Game.Press("Cells/Cell");
  EXPECT_NE(OnScreen("Cell/Back").Get<Image>()->Color.R, 0.5f);

  auto angle = [] { return ToDegrees(OnScreen("Cell/Card").LocalRotation).z; };
  Game.Press("Buttons/D");
  Game.Shot("list_exercise");
  EXPECT_NEAR(angle(), 160, 10);
  Game.Press("Buttons/D");
  Game.RunSeconds(1.1);
  EXPECT_NEAR(angle(), 0, 0.01) << "the second press has not made the turn longer";

  for (int i = 0; i < 4; i++) Game.Press("Buttons/B");
  EXPECT_FALSE(Game.IsShown("Buttons/D") || Game.IsShown("Cells/Cell"));
}

TEST_F(ToolScenesTest, TheGachaHarnessShowsTheShareOfEachManager) {
  Open("manager_gacha");
  EXPECT_FALSE(Game.IsShown("Normal/Clear"));
  for (auto button : {"Normal/Draw", "Normal/Draw", "Rare/Draw"}) Game.Press(button);
  Game.Shot("manager_gacha");
  EXPECT_THAT(TextOf("Normal/Result"), StartsWith("2000 draws\nManager "));
  auto& odds = DataContainer::Instance()->ManagerPercentageDict;
  for (auto& [index, row] : odds)
    for (auto [column, told] : {std::pair("Normal", row.NormalPercentage), {"Rare", row.SpecialPercentage}}) {
      auto text = TextOf(fmt::format("{}/Result", column));
      auto name = fmt::format("Manager {} : ", index);
      // std::stod stops at the percent sign. The shares come from random draws, 2000 for Normal
      // after two presses, so they may miss the table's odds by up to 5 points.
      EXPECT_NEAR(std::stod(text.substr(text.find(name) + name.size())), std::stod(told), 5) << column << index;
    }

  Game.Press("Normal/Clear");
  EXPECT_THAT(TextOf("Normal/Result"), StartsWith("2000 draws"));
  // Clear leaves the old text standing until the next draw. A draw of none must then show 0%
  // rather than the result of 0 divided by 0.
  Scenes::FindFirst<TEST_ManagerGacha>()->Count = 0;
  Game.Press("Normal/Draw");
  EXPECT_THAT(TextOf("Normal/Result"),
              testing::AllOf(StartsWith("0 draws"), HasSubstr(" : 0%"), Not(HasSubstr("nan"))));
}

}  // namespace
