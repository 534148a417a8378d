/*
 * Keeps the save table of recipes, where each record carries its own level and experience. A
 * recipe enters at level 0, is unlocked to level 1, and then gains experience from towers until it
 * can be upgraded. Unlocking or upgrading a recipe without a record does nothing. Adding,
 * unlocking, upgrading and gaining experience all end in RecipesChanged().
 */
#include "game/save/models/recipe_data_model.h"

#include "game/data/data_container.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"

void RecipeDataModel::Store(SaveFields& save) { save("rcp_mdls", RecipeModelDict); }

void RecipeDataModel::Verify() const {
  auto tables = DataContainer::Instance();
  for (auto& recipe : RecipeModelDict) {
    VerifyKnown(tables->RecipeDict, recipe.Index, "recipe");
    if (recipe.Level != 0) VerifyKnown(tables->RecipeLevelDict, recipe.Level, "recipe level");
  }
}

// Adds the recipes of all built towers, in case they are missing from the save.
void RecipeDataModel::CalculateOnInitialize() {
  for (int build : Saved::Towers()->BuildIndexes) {
    auto row = DataContainer::Instance()->BuildOrderDict.Find(build);
    // Adds the record directly instead of through AddRecipe(), so neither the story unlock nor
    // RecipesChanged() runs here.
    if (row && row->UnlockRecipe != 0 && !RecipeModelDict.Has(row->UnlockRecipe))
      RecipeModelDict.Add(std::make_shared<RecipeModel>(row->UnlockRecipe));
  }
}

int RecipeDataModel::GetRecipeLevel(int recipeIndex) const {
  auto recipe = RecipeModelDict.Find(recipeIndex);
  return recipe ? recipe->Level : 0;
}

void RecipeDataModel::AddRecipe(int recipeIndex) {
  if (!DataContainer::Instance()->RecipeDict.Find(recipeIndex) || RecipeModelDict.Has(recipeIndex)) return;
  RecipeModelDict.Add(std::make_shared<RecipeModel>(recipeIndex));
  if (recipeIndex == RecipeId::PlainDonut)
    StoryManager::Instance()->UnlockStoryWhenLocked(StoryType::MainStory, 0, StoryId::Showcase);
  RecipesChanged();
}

void RecipeDataModel::UnlockRecipe(int recipeIndex) {
  auto recipe = RecipeModelDict.Find(recipeIndex);
  // Stops at level 1 or above, because Unlock() sets the level to 1 and would throw away later
  // upgrades.
  if (!recipe || recipe->Level >= 1) return;
  recipe->Unlock();
  RecipesChanged();
}

void RecipeDataModel::UpgradeRecipe(int recipeIndex) {
  auto recipe = RecipeModelDict.Find(recipeIndex);
  if (!recipe) return;
  recipe->LevelUp();
  RecipesChanged();
}

void RecipeDataModel::AddRecipeExp(int towerIndex, int amount) {
  for (auto& recipe : RecipeModelDict) {
    if (recipe.Level == 0) continue;
    bool wasAvailable = recipe.IsLevelUpAvailable();
    recipe.AddExp(towerIndex, amount);
    // Alerts only on the step from not available to available: with a condition of 100 and towers
    // at 100 and 90, 10 more for the second one triggers it.
    if (!wasAvailable && recipe.IsLevelUpAvailable()) recipe.ToastLevelUpAvailableAlert();
  }
  RecipesChanged();
}

void RecipeDataModel::RecipesChanged() { Changed(false, ChangeEventType::Recipe); }
