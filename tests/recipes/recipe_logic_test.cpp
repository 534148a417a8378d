/*
 * Checks the recipe rules on saved data, without windows: which recipes a cafe can make now, which
 * its build order allows, and how much experience a level takes. Towers are put into the save by
 * Build, and the answers pass through Known before they are compared, so the order of the recipes
 * counts as well as their presence.
 */
#include "game/logic/recipe_logic.h"

#include "tests/rule_test.h"

namespace {

using Recipes = std::vector<int>;

// Keeps only the recipes that these tests name, so that new recipes do not break them.
Recipes Known(Recipes recipes) {
  static const std::set known{20000, 20001, 20002, 20004, 20100, 20101, 20102, 20300};
  std::erase_if(recipes, [](int recipe) { return !known.contains(recipe); });
  return recipes;
}

struct RecipeLogicTest : RuleTest {
  // Counts on across cafes and is not reset within a test, so no two towers share a key. The third
  // tower of a test, built in cafe 1, gets 1 * 1000 + 2 = 1002.
  int Seat = 0;

  void Build(int cafe, int tower) {
    Saved::Towers()->AddTower(cafe * 1000 + Seat++, *DataContainer::Instance()->GetBuildOrder(cafe, tower, 0));
  }
};

TEST_F(RecipeLogicTest, ACafeMakesTheRecipesWhoseTowersAreBuilt) {
  auto& recipes = GameLogic::Recipe();
  for (int tower : {40000, 20000, 20100, 10002}) Build(1, tower);  // bar, coffee, donuts, chocolate for the donuts
  EXPECT_EQ(Known(recipes.CalculateAvailableRecipes(1)), (Recipes{20000, 20100, 20101}));
  Build(1, 10001);  // milk
  // Given a tower as well, the call keeps to that tower's recipes, so the donuts of the same cafe
  // drop out.
  EXPECT_EQ(Known(recipes.CalculateAvailableRecipes(20000, 1)), (Recipes{20000, 20002}));
  EXPECT_EQ(recipes.GetRecipeContainsCafeIndexes(20002), (Recipes{1}));

  for (int tower : {20000, 10001}) Build(0, tower);
  EXPECT_EQ(Known(recipes.CalculateAvailableRecipes(0)), (Recipes{20000, 20002}));
  EXPECT_EQ(recipes.GetRecipeContainsCafeIndexes(20002), (Recipes{1, 0}));
}

TEST_F(RecipeLogicTest, TheBuildOrderLimitsWhatACafeCanEverMake) {
  // No tower is built in this test, so the answers must come from the tables.
  auto& recipes = GameLogic::Recipe();
  EXPECT_EQ(Known(recipes.CalculateAllRecipesByCafe(0)), (Recipes{20000, 20001, 20002}));
  EXPECT_EQ(Known(recipes.GetCraftableRecipesByCafe(0)), (Recipes{20000, 20001, 20002, 20004}))
      << "the towers for a cappuccino are here, but it is learnt later";
  EXPECT_EQ(Known(recipes.GetCraftableRecipesByCafe(1)), (Recipes{20000, 20001, 20002, 20004, 20100, 20101, 20102}));
}

TEST_F(RecipeLogicTest, TheExperienceNeededForEachLevelAddsUp) {
  RecipeModel latte(RecipeId::Latte);
  latte.Unlock();
  // Conditions add up because experience is kept after a level. With conditions of 5 and 10, level
  // 1 needs 5 and level 2 needs 15.
  for (int level = 1, needed = 0; level <= 4; level++) {
    auto& row = DataContainer::Instance()->RecipeLevelDict.at(level);
    needed += row.Condition;
    EXPECT_EQ(latte.CalculateLevelUpCondition(), needed);
    EXPECT_EQ(latte.GetUpgradeCost(), Item(ItemType::Cash, row.Price));
    for (int tower : DataContainer::Instance()->RecipeDict.at(RecipeId::Latte).Ingredients) {
      // One short, then exactly enough, to pin the boundary. By the last tower the others have
      // enough already, so a single lagging ingredient must still block the level.
      latte.SetExp(tower, needed - 1);
      EXPECT_FALSE(latte.IsReachedCondition()) << needed;
      latte.AddExp(tower, 1);
    }
    EXPECT_TRUE(latte.IsReachedCondition()) << needed;
    latte.LevelUp();
  }
}

}  // namespace
