/*
 * Opens the roadmap from the fame counter at home and checks its medals, goals and pages through
 * the window's context, with names and tooltips read from the screen. Most tests choose the fame
 * in Begin, call Open, and then compare a whole ladder of medals as one string. The fame decides
 * which medals and goals are locked, so the numbers in Begin belong to the expected ladders.
 */
#include <gtest/gtest.h>

#include "engine/canvas/fingers.h"
#include "game/app/assets/pictures.h"
#include "game/data/items/item.h"
#include "game/data/tables/cat.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/cafe_roadmap_window_context.h"
#include "game/ui/windows/home/phone_app.h"
#include "tests/late_game.h"
#include "tests/on_screen.h"
#include "tests/simulated_player.h"
#include "texts/Content.h"

namespace {

struct CafeRoadmapTest : testing::Test {
  LateGame Game;

  // The game must be at home, where the counter is. The wait gives the window time to open before
  // its name is checked. A failed ASSERT leaves this helper but not the test that called it.
  void Open() {
    Game.Press("Home/Fame");
    Game.RunSeconds(0.6);
    ASSERT_EQ(SimulatedPlayer::TopWindow(), "CafeRoadmap");
  }
  static CafeRoadmapWindowContext& Window() { return *ContextOf<CafeRoadmapWindowContext>(); }

  // "*" is a medal that was won, "o" one that is still locked, and "-" a line between two that were won.
  static std::string Ladder(int cafe) {
    std::string ladder;
    for (auto& step : Window().CafeRoadmapContexts[cafe]->RoadmapCells) {
      ladder += step->IsLocked.Get() ? 'o' : '*';
      // A step without a line behind it adds no second character, which is why a ladder doesn't
      // end in a blank. In "*-* o o o o" the second medal is won, but its line leads to a locked
      // one, so it gets ' ' instead of '-'.
      if (step->IsMedalConnectingLineBgActive.Get()) ladder += step->IsMedalConnectingLineActive.Get() ? '-' : ' ';
    }
    return ladder;
  }
  // Medals count from 0, and the page searched is the one now open. A missing goal throws, which
  // GoogleTest reports as a failure of the test along with the term.
  static CafeRoadmapDisplayItemCellContext& Goal(int medal, const std::string& term) {
    for (auto& goal : Window().CurrentCafeRoadmap.Get()->RoadmapCells[medal]->RoadmapItemCells)
      if (goal->ItemNameTerm.Get() == term) return *goal;
    throw std::runtime_error("there is no goal " + term);
  }
};

TEST_F(CafeRoadmapTest, TheFameCounterOpensThePageOfThisCafeAndArrowsLeadToTheOthers) {
  Game.Begin({.Fame = 1200});
  Open();
  Game.Expect("CafeRoadmap/Cafe/Name", "Cafe 2");
  EXPECT_EQ(Ladder(1), "*-* o o o o");
  auto green = Window().BranchNameColor.Get();

  Game.Press("CafeRoadmap/Before");
  Game.RunSeconds(0.6);
  Game.Expect("CafeRoadmap/Cafe/Name", "Rain Street");
  EXPECT_EQ(Ladder(0), "*-*-*-*-* o");
  EXPECT_NE(Window().BranchNameColor.Get(), green);
  EXPECT_FALSE(Game.IsShown("CafeRoadmap/Before"));
  EXPECT_TRUE(Game.IsShown("CafeRoadmap/Next"));

  // Closing and reopening must lead back to the player's own cafe, not to the page that was open
  // last.
  Game.Press("CafeRoadmap/Close");
  Game.RunSeconds(0.6);
  Open();
  Game.Expect("CafeRoadmap/Cafe/Name", "Cafe 2");
}

TEST_F(CafeRoadmapTest, GoalsStandInTheOrderOfTheirFameAndOpenWhileThePlayerLooks) {
  Game.Begin({.Fame = 1000});
  Open();
  std::vector<std::string> terms;
  for (auto& goal : Window().CurrentCafeRoadmap.Get()->RoadmapCells[1]->RoadmapItemCells)
    terms.push_back(goal->ItemNameTerm.Get());
  // A missing term gets the place after the last one, so it can't pass as the smaller side of a
  // comparison.
  auto placeOf = [&](const char* term) { return std::ranges::find(terms, term) - terms.begin(); };
  EXPECT_LT(placeOf("Content/Photo"), placeOf("Cat/20000"));
  EXPECT_LT(placeOf("Cat/20000"), placeOf("Content/Logo"));

  // The same cell is used before and after the fame rises, so it must be updated in place while
  // the window stays open.
  auto& cat = Goal(1, "Cat/20000");
  std::string told;
  cat.Listen(cat.OnRewardNameRequested, [&](const std::string& name) { told = name; });
  cat.InvokeRewardName();
  int required = GameLogic::Cafe().GetRequiredFameForCatStory(1, CatId::Drizzle);
  EXPECT_EQ(told, "???\n" + Item(ItemType::Fame, required).ToWithIconString());
  EXPECT_TRUE(Goal(1, "Content/Photo").IsLocked.Get());

  // Adds just the difference, so the fame lands exactly on what the cat's story requires. The
  // photo comes before the story and must open, while the logo comes after it and must stay
  // locked.
  Saved::CurrentCafe()->AddFame(required - Saved::CurrentCafe()->Fame);
  Game.RunSeconds(0.1);
  EXPECT_FALSE(Goal(1, "Content/Photo").IsLocked.Get());
  EXPECT_TRUE(Goal(1, "Content/Logo").IsLocked.Get());
  cat.InvokeRewardName();
  EXPECT_EQ(told, Localization::Text("Cat/20000"));

  UINavigation::PopUntil(WindowName::CafeRoadmap);  // closes the cat's name
  Game.RunSeconds(0.6);
  ASSERT_TRUE(Canvas::Tap(OnScreen("CafeRoadmap/Cafes").Child(1)->GetBelow<Button>()->Object()));
  Game.RunSeconds(0.3);
  Game.Expect("Tooltip/Lines", ScriptLocalization::Content::Mail());

  // This touches a point instead of pressing a named button, so the open tooltip has its chance to
  // get in the way.
  PlayScript::Touch(*Fingers::MiddleOf(OnScreen("CafeRoadmap/Close")));
  Game.RunSeconds(1);
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Home)) << "one tap on the X is enough, even with a name open";
}

TEST_F(CafeRoadmapTest, AFeatureWithAnAppHasTheIconOfTheApp) {
  Game.Begin({.Fame = 1200});
  for (auto& app : Announced<PhoneApp>()) {
    if (!app.Content) continue;
    auto icon = GameLogic::Cafe().GetContentNameTermAndSprite(*app.Content).second;
    EXPECT_EQ(icon.Name(), ObjectFactory::GetAppTypeSprite(app.Type).Name()) << EnumName(app.Type);
  }
}

TEST_F(CafeRoadmapTest, TheNextCafeToBuyShowsItsFirstMedal) {
  Game.Boot();
  Game.ReachHome();
  Game.RunSeconds(1);
  Game.ReachHome();
  Open();
  EXPECT_EQ(Ladder(1), "* o o o o o");
}

TEST_F(CafeRoadmapTest, TheSimulatedPlayerLooksOnceAfterAMedal) {
  Game.Begin({.Fame = 1100});
  int looks = 0;
  // The listener is attached before the player starts, so that a first look can't be missed. The
  // count of 1 rules out both no look and a second one.
  Window().Listen(UIWindow::Get(WindowName::CafeRoadmap)->OnShowing, [&] { looks++; });
  SimulatedPlayer(Game, {"RoadmapHabit"}).Play(0.25);
  EXPECT_EQ(looks, 1);
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Home");
}

}  // namespace
