/*
 * Checks the link between story lines and the places on the screen that their guides point at.
 * Guide names in the story table have to parse, and announced spots that have a path have to lead
 * to an element in their window. The other tests hand a guide straight to the window context, with
 * no story behind it, and compare where the pointer lands.
 */
#include "game/ui/windows/story/guide_spot.h"

#include <gtest/gtest.h>

#include "game/progression/story/story_manager.h"
#include "game/ui/windows/story/tutorial_guide_window_context.h"
#include "game/ui/windows/world/world_window_context.h"
#include "tests/on_screen.h"
#include "tests/simulated_player.h"

namespace {

struct GuideSpotsTest : testing::Test {
  TestGame Game;
  GuideSpotsTest() {
    Game.Boot();
    SimulatedPlayer(Game).Play(1.5);  // the first story is over
  }
  void Guide(const char* click, const char* highlight) {
    DataTable::MainStory line;
    line.ClickGuide = click;
    line.HighlightGuide = highlight;
    ContextOf<TutorialGuideWindowContext>()->SetTutorialGuide(line);
    Game.RunSeconds(1);
  }
};

// Adds cells to the lists, as if they had items. Eight are enough for the phone, which has the most.
void FillLists(SceneObject& window) {
  // A list without templates has nothing to spawn from and stays as it is, which also keeps index
  // 0 in range.
  for (auto list : window.GetAll<ItemList>(true))
    while (list->Object().ChildCount() < 8 && !list->Templates.empty())
      list->Templates[0].Spawn(&list->Object(), [](SceneObject& cell) { cell.Add<ContextHolder>(); });
}

TEST_F(GuideSpotsTest, StoriesNameKnownSpotsAndLayoutsHaveThem) {
  for (auto& [key, line] : DataContainer::Instance()->MainStoryDict)
    for (auto& name : {line.ClickGuide, line.HighlightGuide})
      EXPECT_TRUE(name.empty() || ParseEnum<GuideType>(name)) << name << " in line " << key;

  int found = 0;
  for (auto& spot : Announced<GuideSpot>()) {
    SCOPED_TRACE(EnumName(spot.Type) + ": " + spot.Path);
    // Find gives one spot for a type, so if two spots share a type, at least one of them differs
    // from the result.
    EXPECT_EQ(GuideSpot::Find(spot.Type), &spot) << "it is announced twice";
    if (spot.Path.empty()) continue;
    ASSERT_TRUE(spot.Window());
    auto window = UIWindow::Get(*spot.Window());
    if (!window || spot.Cell) continue;  // in another scene, or only filled later in the game
    FillLists(window->Object());
    EXPECT_TRUE(spot.FindElement());
    found++;
  }
  // Spots are passed over for several reasons above; without a lower limit the loop could check
  // nothing and still succeed.
  EXPECT_GT(found, 10);
}

TEST_F(GuideSpotsTest, AGuidePointsAtItsSpotAndIgnoresUnknownOnes) {
  Guide("NoSuchSpot", "DripSell");
  EXPECT_FALSE(Game.IsShown("TutorialGuide/Guide"));
  EXPECT_TRUE(Game.IsShown("Story/Highlight"));
  Guide("", "");
  EXPECT_FALSE(UINavigation::ContainsWindow(WindowName::TutorialGuide));

  Guide("Phone", "Phone");
  auto phone = &OnScreen("Home/PhoneButton"), guide = &OnScreen("TutorialGuide/Guide");
  ASSERT_TRUE(phone && guide);
  EXPECT_LT(glm::distance(phone->Position(), guide->Position()), 1);
  // The test started no story that would allow the tap, so the flag is set by hand before the
  // press.
  StoryManager::Instance()->IsClickGuideClickable = true;
  Game.Press("TutorialGuide/Guide/Button");
  EXPECT_TRUE(UINavigation::ContainsWindow(WindowName::Main));
  EXPECT_TRUE(UINavigation::ContainsWindow(WindowName::Story)) << "it goes on over the phone";
}

TEST_F(GuideSpotsTest, ACellIsFoundByItsDataInAWindowThatHasJustOpened) {
  UINavigation::OpenPhone();
  Guide("PhoneStaffing", "");
  // The phone's cells stand in the order of AppType, so the enumerator's value is the index of the
  // child.
  auto icon = OnScreen("Main/Layout/Layout").Child(static_cast<int>(AppType::Staffing));
  EXPECT_LT(glm::distance(icon->Position(), OnScreen("TutorialGuide/Guide").Position()), 1);

  UINavigation::PopAll();
  UINavigation::Push(WindowName::World);
  // No frame runs between the push and the search, so the cell has to be found at once.
  auto button = GuideSpot::Find(GuideType::WorldMapCafe1)->FindElement();
  ASSERT_TRUE(button);
  EXPECT_EQ(button->Name, "MoveButton");
  EXPECT_EQ(button->Parent()->GetAbove<ContextHolder>()->Get(), ContextOf<WorldWindowContext>()->WorldCafes[1]);
}

}  // namespace
