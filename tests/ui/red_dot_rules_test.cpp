/*
 * Boots a whole game, changes the save through its models and asks the red dot rules, through
 * their controller, whether they are lit. Each rule is a type, and the optional number picks the
 * skin, recipe, category or cafe in question. The checks share one save and build on each other,
 * so their order matters: a recipe is added before it is unlocked, and a cafe is bought before its
 * fame is raised.
 */
#include <gtest/gtest.h>

#include "game/data/data_container.h"
#include "game/data/tables/skin.h"
#include "game/foundation/red_dot_controller.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/windows/looks/skin_red_dots.h"
#include "game/ui/windows/recipes/recipe_red_dots.h"
#include "game/ui/windows/showcase/showcase_red_dots.h"
#include "game/ui/windows/world/prestige_red_dot.h"
#include "tests/test_game.h"

namespace {

template <class Rule>
bool IsLit(std::optional<int> parameter = {}) {
  return RedDotController::Instance()->GetStatus<Rule>(parameter);
}

TEST(RedDotRulesTest, LightNewThingsAndTheirCategories) {
  TestGame game;
  game.Boot();
  game.RunSeconds(20);

  constexpr int coat = 10001, worker = static_cast<int>(DataTable::SkinType::Worker);
  Saved::Resources()->AddSkin(coat, 1);
  EXPECT_TRUE(IsLit<SkinCellRedDotSO>(coat) && IsLit<SkinTypeRedDotSO>(worker));
  // The dot belongs to the category of the new skin alone; a rule that lit up for any new skin
  // would pass the line above and fail here.
  EXPECT_FALSE(IsLit<SkinTypeRedDotSO>(worker + 1));
  EXPECT_FALSE(IsLit<SkinCellRedDotSO>()) << "without a skin";

  constexpr int latte = 20001;
  EXPECT_FALSE(IsLit<RecipeCellRedDotSO>(latte));
  Listener dot;
  int refreshes = 0;
  dot.Listen(RedDotController::Instance()->Find("RecipeCellRedDotSO")->OnStatusRefreshed, [&] { refreshes++; });
  Saved::Recipes()->AddRecipe(latte);
  game.RunSeconds(0.1);
  EXPECT_EQ(refreshes, 1) << "dots on the screen are updated";
  EXPECT_TRUE(IsLit<RecipeCellRedDotSO>(latte) && IsLit<RecipeCategoryRedDotSO>(20000));
  EXPECT_FALSE(IsLit<RecipeAppRedDotSO>()) << "the app is still locked";
  EXPECT_FALSE(IsLit<ShowcaseMenuCellRedDotSO>(latte));
  // Unlocking moves the dot: the recipe's own cell goes dark, and the cell in the showcase menu
  // lights up for the same number.
  Saved::Recipes()->UnlockRecipe(latte);
  EXPECT_FALSE(IsLit<RecipeCellRedDotSO>(latte));
  EXPECT_TRUE(IsLit<ShowcaseMenuCellRedDotSO>(latte));

  constexpr int harbour = 3;
  Saved::Cafes()->PurchaseCafe(harbour);
  EXPECT_FALSE(IsLit<WorldMapPrestigeCellRedDotSO>(harbour));
  // Fame is set to exactly the amount needed for the third star, so reaching it has to be enough
  // for the rule, not only passing it.
  Saved::Cafes()->CafeModelDict.Find(harbour)->Fame = DataContainer::Instance()->FameDict.at(harbour).RequireFame_Star3;
  EXPECT_TRUE(IsLit<WorldMapPrestigeCellRedDotSO>(harbour)) << "a gold medal is enough for a first renovation";
  EXPECT_FALSE(IsLit<WorldMapPrestigeCellRedDotSO>(99)) << "no such cafe";
}

}  // namespace
