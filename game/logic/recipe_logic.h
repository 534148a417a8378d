#pragma once

#include "game/logic/feature_logic.h"

namespace DataTable {
struct BuildOrder;
}

// What the cafes can make. A menu tower makes the hundred recipes from its own index on, if the towers that a recipe
// needs are built and deliver to it.
class RecipeLogic : public FeatureLogic {
 public:
  std::vector<int> CalculateAvailableRecipes(int cafeIndex);  // now
  std::vector<int> CalculateAvailableRecipes(int menuTowerIndex, int cafeIndex);
  std::vector<int> GetRecipeContainsCafeIndexes(int recipeIndex);  // the cafes that can make it now
  std::vector<int> CalculateAllRecipesByCafe(int cafeIndex);       // that its build plan unlocks
  std::vector<int> GetCraftableRecipesByCafe(int cafeIndex);       // that its build plan can ever support

  bool HasRecipeFor(const DataTable::BuildOrder& tower) const;  // some towers require a refined recipe

  int GetUnlockableRecipeCount();        // known, but still locked
  bool UnlockRecipe(int recipeIndex);    // false if it is not known, or already unlocked
  std::optional<int> UnlockRecipeAny();  // the first locked one
};
