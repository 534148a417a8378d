/*
 * Decides when the showcase's red dots are lit. The rule for the whole showcase applies the rule
 * for one menu to the recipes the current cafe can make, and DependsOn lists the events after
 * which an answer may change.
 */
#include "game/ui/windows/showcase/showcase_red_dots.h"

#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/recipe_logic.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"

FIELDS(ShowcaseMenuCellRedDotSO)
FIELDS(ShowcaseRedDotSO)

bool ShowcaseMenuCellRedDotSO::GetStatus(std::optional<int> recipeIndex) {
  auto recipe = Saved::Recipes()->RecipeModelDict.Find(recipeIndex.value_or(0));
  return recipe && recipe->IsNew;
}
RedDotCauses ShowcaseMenuCellRedDotSO::DependsOn() { return {*RecipeModel::OnIsNewChanged}; }

bool ShowcaseRedDotSO::GetStatus(std::optional<int>) {
  return UINavigation::Current() && !UINavigation::IsCurrent(WindowName::Showcase) &&
         std::ranges::any_of(GameLogic::Recipe().GetCraftableRecipesByCafe(GameLogic::Cafe().CurrentCafeIndex()),
                             IsRedDotLit<ShowcaseMenuCellRedDotSO>);
}
RedDotCauses ShowcaseRedDotSO::DependsOn() {
  // GetStatus also reads the current window, so its change has to be listed too.
  return {*RecipeModel::OnIsNewChanged, UINavigation::OnCurrentWindowChanged};
}
