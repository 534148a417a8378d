/*
 * Tests the list that leads from a recipe to the towers it needs, one row for each cafe that has
 * the tower. Open shows the list for a tower, and the tests then tap a row and follow it to the
 * focused tower, or find the list empty.
 */
#include <gtest/gtest.h>

#include "game/app/scenes/scene_control.h"
#include "game/cafe/towers/tower.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/recipes/tower_upgrade_shortcut_window_context.h"
#include "tests/late_game.h"
#include "tests/on_screen.h"

namespace {

struct TowerUpgradeShortcutTest : testing::Test {
  LateGame Game;
  void SetUp() override { Game.Begin(); }
  void Open(int towerIndex) {
    UINavigation::OpenPhone();
    TowerUpgradeShortCutWindowContext::Open(towerIndex, 0);
    Game.RunSeconds(1);
  }
};

TEST_F(TowerUpgradeShortcutTest, TheTowerIsOneTapAwayInEachCafe) {
  // The cafe's index is also its row in the list. Cafe 0 comes second, so that this round starts
  // in cafe 1 and must travel.
  struct {
    int Cafe;
    const char* Name;
  } const copies[] = {{1, "Cafe 2"}, {0, "Rain Street"}};
  for (auto [cafe, name] : copies) {
    SCOPED_TRACE(name);
    Open(TowerId::ShotMachine);
    auto list = &OnScreen("TowerUpgradeShortcut/Layout");
    ASSERT_EQ(list->ChildCount(), 2);
    EXPECT_EQ(list->Child(cafe)->Find("Title")->Get<Label>()->Text, name);
    ASSERT_TRUE(Canvas::Tap(*list->Child(cafe)->Find("Go")));
    // The tap may have to change the cafe before it can focus the tower, hence a limit of its own.
    Game.RunUntil([] { return UINavigation::IsCurrent(WindowName::FocusMode); }, 20);
    EXPECT_EQ(SceneControl::CurrentCafeIndex(), cafe);
    EXPECT_TRUE(Tower::GetAnyTower(TowerId::ShotMachine)->IsFocused);
    Game.RunSeconds(2, 0.1);
    Game.Press("FocusMode/Leave");
    Game.RunSeconds(2, 0.1);
  }
}

TEST_F(TowerUpgradeShortcutTest, ATowerThatWasNeverBuiltGivesAnEmptyList) {
  constexpr int cakeOven = 20200;
  // Fills the list first, so that the next call has to clear old rows and not merely start without
  // them.
  Open(TowerId::ShotMachine);
  Open(cakeOven);
  EXPECT_EQ(ContextOf<TowerUpgradeShortCutWindowContext>()->Cells.Count(), 0);
  EXPECT_TRUE(Game.IsShown("TowerUpgradeShortcut/Empty"));
}

}  // namespace
