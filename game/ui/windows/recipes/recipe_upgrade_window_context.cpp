/*
 * Shows what a recipe needs for its next level and carries out the upgrade. SetRecipeUpgrade()
 * fills the popup and makes a cell for each ingredient's tower, and it runs again at each focus.
 * UpgradeRecipe() checks the conditions, takes the payment, raises the level in the save, and then
 * brings the windows beneath up to date before it hands over to the level-up window.
 */
#include "game/ui/windows/recipes/recipe_upgrade_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/cafe/towers/tower.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/data/names.h"
#include "game/foundation/share.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/level_text.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/level_up_window_context.h"
#include "game/ui/windows/recipes/recipe_info_window_context.h"
#include "game/ui/windows/recipes/recipe_window_context.h"
#include "game/ui/windows/recipes/tower_upgrade_shortcut_window_context.h"
#include "texts/UI.h"

FIELDS(RecipeUpgradeCellContext, Title, SliderValue, IsReachedCondition, TowerSprite, OpenDetail)
FIELDS(RecipeUpgradeWindowContext, MenuNameTerm, Level, UpgradeCost, LevelUpEffectDescription, LevelUpPriceAscentRate,
       IsUpgradable, Cells, UpgradeRecipe, Close)

namespace {
auto& Levels() { return DataContainer::Instance()->RecipeLevelDict; }
}  // namespace

// ---- a condition

RecipeUpgradeCellContext::RecipeUpgradeCellContext(int towerIndex, int targetTowerIndex, const RecipeModel& recipe,
                                                   int conditionLevel, bool isHideProgress)
    : TowerSprite(ObjectFactory::GetTowerSprite(towerIndex)),
      _towerIndex(towerIndex),
      _targetTowerIndex(towerIndex == targetTowerIndex ? 0 : targetTowerIndex) {
  // A tower's experience adds up over all levels of the recipe, so the part spent on earlier
  // levels is taken off. With 18 in total and 15 needed to leave level 2, a recipe at level 3 has
  // a progress of 3.
  int progress = recipe.GetExp(towerIndex) - GetTotalExpUntilCurrentLevel(recipe.Level);
  auto mission = Localization::Fill(ScriptLocalization::UI_UpgradeRecipe::Mission(),
                                    {{LocalizeParams::Tower, Tower::GetTowerName(towerIndex, _targetTowerIndex)},
                                     {LocalizeParams::Value, std::to_string(conditionLevel)}});
  // The count stops at the condition: a progress of 7 with 5 needed is shown as (5/5).
  Title.Set(isHideProgress ? mission
                           : fmt::format("{} ({}/{})", mission, std::min(progress, conditionLevel), conditionLevel));
  // The lower bound of 1 keeps a condition of 0 from becoming a divisor of 0.
  SliderValue.Set(ShareOf(progress, std::max(1, conditionLevel)));
  IsReachedCondition.Set(progress >= conditionLevel);
}

int RecipeUpgradeCellContext::GetTotalExpUntilCurrentLevel(int level) { return RecipeModel::ExpToLeave(level - 1); }

// A condition that is met has nowhere to lead, so the press is ignored.
void RecipeUpgradeCellContext::OpenDetail() {
  if (!IsReachedCondition.Get()) TowerUpgradeShortCutWindowContext::Open(_towerIndex, _targetTowerIndex);
}

// ---- the popup

void RecipeUpgradeWindowContext::SetRecipeUpgrade(int recipeIndex) {
  // The recipe must have a record in the save, as the result is used without a check.
  auto& recipe = *Saved::Recipes()->RecipeModelDict.Find(recipeIndex);
  _recipeIndex = recipeIndex;
  MenuNameTerm.Set(ProductTermOf(recipeIndex));
  Level.Set(LevelTextOf(recipe.Level));
  UpgradeCost.Set(recipe.GetUpgradeCost().ToWithIconString(true));
  auto rate = RecipeInfoWindowContext::MultiplierText(recipe.Level);
  // At the highest level there is no next row, so the current rate stands alone. With multipliers
  // 1.2 and 1.3 the text is "120% >> 130%".
  if (Levels().contains(recipe.Level + 1)) rate += " >> " + RecipeInfoWindowContext::MultiplierText(recipe.Level + 1);
  LevelUpPriceAscentRate.Set(rate);
  LevelUpEffectDescription.Set(WithValue(ScriptLocalization::UI::Tower_Price_Exp(), ProductNameOf(recipeIndex)));
  // The popup is filled many times over its life, so the cells of the last time have to go first.
  DisposeAll(Cells);
  // The number of a category serves as the index of the tower that makes its menus.
  int menuTower = static_cast<int>(CategoryOfRecipe(recipeIndex));
  for (int tower : DataContainer::Instance()->RecipeDict.at(recipeIndex).Ingredients)
    Cells.Add(Make<RecipeUpgradeCellContext>(tower, menuTower, recipe, Levels().at(recipe.Level).Condition, false));
  IsUpgradable.Set(recipe.IsReachedCondition());
}

// The player may have got cash in the meantime.
void RecipeUpgradeWindowContext::OnFocus() {
  if (_recipeIndex) SetRecipeUpgrade(_recipeIndex);
}

void RecipeUpgradeWindowContext::UpgradeRecipe() {
  auto recipe = Saved::Recipes()->RecipeModelDict.Find(_recipeIndex);
  // A press can arrive when the popup is no longer on top. Checking the current window keeps it
  // from paying for a second upgrade.
  if (!recipe || recipe->Level >= std::ssize(Levels()) || !UINavigation::IsCurrent(WindowName::RecipeUpgrade)) return;
  if (!recipe->IsReachedCondition()) {
    ContextControl::ToastSystemMessageAsTerm(ScriptTerms::UI_UpgradeRecipe::Warning0);
    return;
  }
  auto cost = recipe->GetUpgradeCost();
  // Payment is the last check, because it takes the cash when it succeeds. No return may come
  // between it and the upgrade.
  if (!ContextControl::TryPay(cost, ItemChangeReason::Recipe)) return;
  Saved::Recipes()->UpgradeRecipe(_recipeIndex);
  Tell(Deed::UpgradeRecipe);

  // The popup, the recipe's page and the book still show the old level, so they are set again
  // before the player sees them.
  SetRecipeUpgrade(_recipeIndex);
  ContextOf<RecipeInfoWindowContext>()->SetRecipe(_recipeIndex);
  ContextOf<RecipeWindowContext>()->RefreshCells();
  // The popup leaves before the next window comes, so that closing the level-up window does not
  // lead back to it.
  UINavigation::Pop();
  UINavigation::Push(WindowName::LevelUp);
  ContextOf<LevelUpWindowContext>()->SetRecipeData(*recipe);  // after the recipe's page has released the camera
}

void RecipeUpgradeWindowContext::Close() {
  // Pops only its own window: a late press must not close whatever has come on top.
  if (UINavigation::IsCurrent(WindowName::RecipeUpgrade)) UINavigation::Pop();
}

void RecipeUpgradeWindowContext::Dispose() {
  WindowContext::Dispose();
  DisposeAll(Cells);
}
