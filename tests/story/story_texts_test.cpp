/*
 * Measures the text of each main and cat story, in English and German, in the bubble of the real
 * story window. The test opens that window once, and ExpectToFit then puts one text after another
 * into the label that its speaker uses.
 */
#include <gtest/gtest.h>

#include "game/data/data_container.h"
#include "game/progression/story/story_text.h"
#include "game/ui/ui_window.h"
#include "game/ui/windows/story/story_window_context.h"
#include "tests/simulated_player.h"

using DataTable::StorySpeakerType;
using DataTable::StoryType;

namespace {

// A text that is too long for its bubble would be painted smaller.
struct StoryTextsTest : testing::Test {
  TestGame Game;

  // Speakers other than cats and the system share the chat box. Commands such as pauses are
  // removed first, since they would take up room that they don't need on screen. The text is
  // wrapped at the width of the box, so only its height can be too large.
  static void ExpectToFit(StoryType type, int key, StorySpeakerType speaker) {
    auto path = speaker == StorySpeakerType::Cat      ? "CatChatBox/Text"
                : speaker == StorySpeakerType::System ? "SystemBox/Text"
                                                      : "ChatBox/Text";
    auto& box = *UIWindow::Get(WindowName::Story)->Object().Find(path);
    auto& label = *box.Get<Label>();
    label.Text = WithoutStoryCommands(StoryText(type, key));
    auto room = box.Get<Panel>()->Area();
    EXPECT_LE(label.Wanted(room.Width).y, room.Height) << key << ": " << label.Text;
  }
};

TEST_F(StoryTextsTest, FitTheirBubbles) {
  Game.Boot();
  SimulatedPlayer(Game).Play(1.5);
  UINavigation::Push(WindowName::Story);
  auto window = ContextOf<StoryWindowContext>();
  for (auto box : {&window->IsChatBoxVisible, &window->IsCatChatBoxVisible, &window->IsSystemBoxVisible})
    box->Set(true);
  Game.RunSeconds(0.5);
  for (auto language : {"English", "German"}) {
    Localization::SetLanguage(language);
    auto data = DataContainer::Instance();
    for (auto& [key, line] : data->MainStoryDict) ExpectToFit(StoryType::MainStory, key, line.SpeakerType);
    for (auto& [key, line] : data->CatStoryDict) ExpectToFit(StoryType::CatStory, key, line.SpeakerType);
  }
}

}  // namespace
