/*
 * Answers which recipes a cafe can make, either with the towers that stand now or with those in
 * its build plan. Both questions share HasIngredients and differ only in the test passed to it:
 * HasTower reads the save, IsPlanned the build order. A recipe needs its menu tower in the cafe
 * and each further ingredient from a tower that delivers to that menu tower. The lists do not look
 * at recipe levels; unlocking is handled separately at the end, where level 0 means known but
 * locked.
 */
#include "game/logic/recipe_logic.h"

#include "game/data/data_container.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"

namespace {
auto& Towers() { return Saved::Towers()->TowerModelDict; }

bool IsMenuTower(int towerIndex) { return KindOfTower(towerIndex) == DataTable::TowerType::Menu; }
// Recipes are numbered from the index of their tower.
bool IsMadeBy(int recipeIndex, int menuTowerIndex) {
  // The remainder is the place of the recipe within its tower. For tower 1200, recipe 1207 leaves
  // 7 and belongs to it, while 1300 leaves 100 and does not. The tower index must not be 0.
  return IsMenuTower(recipeIndex) && recipeIndex % menuTowerIndex <= 99;
}

// `hasTower` says whether a tower that delivers to the given one (0: to any) is built, or planned.
template <class F>
bool HasIngredients(int recipeIndex, int menuTowerIndex, F hasTower) {
  // An unknown recipe index throws here.
  auto& row = DataContainer::Instance()->RecipeDict.at(recipeIndex);
  // The menu tower may deliver anywhere, hence the 0, but the other towers have to deliver to this
  // menu tower. A recipe without further ingredients needs only the menu tower.
  return hasTower(menuTowerIndex, 0) &&
         std::ranges::all_of(row.SubIngredients, [&](int tower) { return hasTower(tower, menuTowerIndex); });
}

bool HasTower(int cafeIndex, int towerIndex, int target) {
  return std::ranges::any_of(Towers(), [=](auto& tower) {
    return tower.CafeIndex == cafeIndex && tower.TowerIndex == towerIndex &&
           (!target || tower.TargetTowerIndex == target);
  });
}

// Asks the same as HasTower, but of the build plan, whether or not the player has built the tower
// yet.
bool IsPlanned(int cafeIndex, int towerIndex, int target) {
  return std::ranges::any_of(DataContainer::Instance()->BuildOrderDict, [=](auto& entry) {
    auto& row = entry.second;
    return row.CafeId() == cafeIndex && row.TowerIndex == towerIndex && (!target || row.TargetTowerIndex == target);
  });
}
}  // namespace

std::vector<int> RecipeLogic::CalculateAvailableRecipes(int menuTowerIndex, int cafeIndex) {
  std::vector<int> candidates = {RecipeId::Espresso, RecipeId::Americano, RecipeId::Latte};  // all of the first cafe
  if (cafeIndex != 0) {
    candidates.clear();
    // In later cafes each recipe in the save is a candidate, even one that is still locked.
    for (auto& recipe : Saved::Recipes()->RecipeModelDict) candidates.push_back(recipe.Index);
  }
  std::erase_if(candidates, [=](int recipe) {
    return !IsMadeBy(recipe, menuTowerIndex) || !HasIngredients(recipe, menuTowerIndex, [=](int tower, int target) {
      return HasTower(cafeIndex, tower, target);
    });
  });
  return candidates;
}

std::vector<int> RecipeLogic::CalculateAvailableRecipes(int cafeIndex) {
  std::vector<int> recipes;
  for (auto& tower : Towers()) {
    // Recipes come from menu towers only; the towers that supply them are checked as ingredients.
    if (tower.CafeIndex != cafeIndex || !IsMenuTower(tower.TowerIndex)) continue;
    auto made = CalculateAvailableRecipes(tower.TowerIndex, cafeIndex);
    recipes.insert(recipes.end(), made.begin(), made.end());
  }
  return recipes;
}

std::vector<int> RecipeLogic::GetRecipeContainsCafeIndexes(int recipeIndex) {
  std::vector<int> cafes;
  int menuTower = DataContainer::Instance()->RecipeDict.at(recipeIndex).MainIngredient;
  for (auto& tower : Towers()) {
    int cafe = tower.CafeIndex;
    // A cafe appears once for each of its towers in this loop, so one that is already listed is
    // skipped before the costlier check.
    if (std::ranges::find(cafes, cafe) == cafes.end() &&
        HasIngredients(recipeIndex, menuTower, [=](int index, int target) { return HasTower(cafe, index, target); }))
      cafes.push_back(cafe);
  }
  return cafes;
}

std::vector<int> RecipeLogic::CalculateAllRecipesByCafe(int cafeIndex) {
  std::vector<int> recipes;
  for (auto& [index, row] : DataContainer::Instance()->BuildOrderDict)
    if (row.CafeId() == cafeIndex && row.UnlockRecipe != 0 && row.UnlockRecipe != RecipeId::DripCoffee)
      recipes.push_back(row.UnlockRecipe);
  std::ranges::sort(recipes);
  return recipes;
}

// Goes through the whole recipe table, not the save, so recipes that the player has never seen are
// included. The plan can name the same menu tower more than once, which is why recipes already
// found are skipped.
std::vector<int> RecipeLogic::GetCraftableRecipesByCafe(int cafeIndex) {
  std::vector<int> craftable;
  for (auto& [build, row] : DataContainer::Instance()->BuildOrderDict) {
    if (row.CafeId() != cafeIndex || !IsMenuTower(row.TowerIndex)) continue;
    for (auto& [recipe, recipeRow] : DataContainer::Instance()->RecipeDict)
      if (IsMadeBy(recipe, row.TowerIndex) && std::ranges::find(craftable, recipe) == craftable.end() &&
          HasIngredients(recipe, row.TowerIndex,
                         [=](int tower, int target) { return IsPlanned(cafeIndex, tower, target); }))
        craftable.push_back(recipe);
  }
  return craftable;
}

// A recipe has to reach the required level, not just be known: level 2 does not satisfy a
// requirement of 3.
bool RecipeLogic::HasRecipeFor(const DataTable::BuildOrder& tower) const {
  return Saved::Recipes()->GetRecipeLevel(tower.RequireRecipeIndex) >= tower.RequireRecipeLevel;
}

int RecipeLogic::GetUnlockableRecipeCount() {
  return static_cast<int>(std::ranges::count(Saved::Recipes()->RecipeModelDict, 0, &RecipeModel::Level));
}

bool RecipeLogic::UnlockRecipe(int recipeIndex) {
  auto recipe = Saved::Recipes()->RecipeModelDict.Find(recipeIndex);
  // From level 1 on a recipe counts as unlocked. Stopping here keeps a repeated call from touching
  // its level.
  if (!recipe || recipe->Level >= 1) return false;
  Saved::Recipes()->UnlockRecipe(recipeIndex);
  return true;
}

std::optional<int> RecipeLogic::UnlockRecipeAny() {
  // Takes the first locked recipe in the order of the save. Empty means that none was left to
  // unlock.
  auto locked = std::ranges::find(Saved::Recipes()->RecipeModelDict, 0, &RecipeModel::Level);
  if (locked == Saved::Recipes()->RecipeModelDict.end()) return {};
  UnlockRecipe(locked->Index);
  return locked->Index;
}
