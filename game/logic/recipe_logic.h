#pragma once

#include "game/logic/feature_logic.h"

// What the cafes can make.
class RecipeLogic : public FeatureLogic {
 public:
  std::vector<int> CalculateAvailableRecipes(int cafeIndex) { return {}; }
  std::vector<int> CalculateAvailableRecipes(int menuTowerIndex, int cafeIndex) { return {}; }
  std::vector<int> GetCraftableRecipesByCafe(int cafeIndex) { return {}; }
  int GetUnlockableRecipeCount() { return 0; }
  void UnlockRecipe(int recipeIndex) {}
  void UnlockRecipeAny() {}
};
