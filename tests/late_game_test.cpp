/*
 * Checks that Begin yields the promised state of the second cafe and that this state comes back
 * from the save after a restart.
 */
#include "tests/late_game.h"

#include <gtest/gtest.h>

#include "game/app/scenes/scene_control.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/ui/ui_navigation.h"

namespace {

TEST(LateGameTest, BeginsInTheSecondCafeAndSurvivesARestart) {
  LateGame game;
  game.Begin({.Fame = 1300});
  // The same checks run twice, first on the fresh start and then on the restarted game.
  for (bool isRestarted : {false, true}) {
    if (isRestarted) game.Restart();
    game.RunSeconds(3, 0.1);
    EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Home));
    EXPECT_EQ(SceneControl::CurrentCafeIndex(), 1);
    EXPECT_EQ(GameLogic::Cafe().CurrentFame(1), 1300);
    EXPECT_TRUE(GameLogic::Content().IsContentUnlocked(ContentType::Manager));
    EXPECT_FALSE(GameLogic::Content().IsContentUnlocked(ContentType::Photo));
    // Seven towers and two workers are the defaults of LateStart, as Begin sets just the fame
    // here.
    EXPECT_EQ(Tower::GetAll<Tower>().size(), 7);
    EXPECT_EQ(Tower::GetAll<IngredientTower>().at(0)->WorkingWorkers.size(), 2);
  }
}

}  // namespace
