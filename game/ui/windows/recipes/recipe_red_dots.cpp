/*
 * Decides when the recipe book's red dots are lit. The rule for one recipe does the work, and
 * those for a category and for the app ask it about their recipes.
 */
#include "game/ui/windows/recipes/recipe_red_dots.h"

#include "game/data/data_container.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/save_data_container.h"

FIELDS(RecipeCellRedDotSO)
FIELDS(RecipeCategoryRedDotSO)
FIELDS(RecipeAppRedDotSO)

bool RecipeCellRedDotSO::GetStatus(std::optional<int> recipeIndex) {
  auto recipe = Saved::Recipes()->RecipeModelDict.Find(recipeIndex.value_or(0));
  // A record below level 1 is a recipe that waits to be unlocked, which lights the dot whatever
  // the cash. A recipe without a record stays dark.
  return recipe && (recipe->Level < 1 || (recipe->IsLevelUpAvailable() && Item::HasEnough(recipe->GetUpgradeCost())));
}

// The argument is compared with the number of a category, not with a recipe's index. Without an
// argument nothing matches.
bool RecipeCategoryRedDotSO::GetStatus(std::optional<int> firstRecipeIndex) {
  return std::ranges::any_of(DataContainer::Instance()->RecipeDict, [=](auto& entry) {
    return static_cast<int>(CategoryOfRecipe(entry.first)) == firstRecipeIndex &&
           IsRedDotLit<RecipeCellRedDotSO>(entry.first);
  });
}

// Stays dark until both the facilities and the recipe book are unlocked, even if a recipe is
// ready.
bool RecipeAppRedDotSO::GetStatus(std::optional<int>) {
  auto& contents = GameLogic::Content();
  return contents.IsContentUnlocked(ContentType::Facility) && contents.IsContentUnlocked(ContentType::Recipe) &&
         std::ranges::any_of(Saved::Recipes()->RecipeModelDict,
                             [](auto& recipe) { return IsRedDotLit<RecipeCellRedDotSO>(recipe.Index); });
}
