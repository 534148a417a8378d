#pragma once

#include "game/save/models/recipe_model.h"
#include "game/save/save_data_model.h"

// The recipes that the player knows. Building a tower adds its recipe.
class RecipeDataModel : public SaveDataModel {
 public:
  Records<RecipeModel> RecipeModelDict{this, &RecipeModel::Index};

  SaveDataName TableName() const override { return SaveDataName::RecipeData; }
  void Store(SaveFields& save) override;
  void Verify() const override;
  void CalculateOnInitialize() override;

  int GetRecipeLevel(int recipeIndex) const;  // 0: locked or unknown
  void AddRecipe(int recipeIndex);
  void UnlockRecipe(int recipeIndex);
  void UpgradeRecipe(int recipeIndex);
  void AddRecipeExp(int towerIndex, int amount);  // to all unlocked ones that use the tower

 private:
  void RecipesChanged();
};
