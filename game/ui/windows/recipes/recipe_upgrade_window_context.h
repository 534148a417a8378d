#pragma once

#include "game/ui/window_context.h"

class RecipeModel;

// A condition for a recipe's next level: the number of levels that one of its towers has to gain.
class RecipeUpgradeCellContext : public Context {
 public:
  Property<std::string> Title;
  Property<float> SliderValue;
  Property<bool> IsReachedCondition;
  Property<Picture> TowerSprite;

  RecipeUpgradeCellContext(int towerIndex, int targetTowerIndex, const RecipeModel& recipe, int conditionLevel,
                           bool isHideProgress);
  static int GetTotalExpUntilCurrentLevel(int level);
  void OpenDetail();  // leads to the tower, if it needs more levels

 private:
  const int _towerIndex;
  const int _targetTowerIndex;  // 0 for the menu tower itself
};

// The conditions and the price of a recipe's next level.
class RecipeUpgradeWindowContext : public WindowContext {
 public:
  Property<std::string> MenuNameTerm, Level, UpgradeCost;
  Property<std::string> LevelUpEffectDescription, LevelUpPriceAscentRate;
  Property<bool> IsUpgradable;  // apart from the price
  Collection<RecipeUpgradeCellContext> Cells;

  void SetRecipeUpgrade(int recipeIndex);
  void UpgradeRecipe();
  void Close();
  void Dispose() override;

 protected:
  void OnFocus() override;

 private:
  int _recipeIndex = 0;
};
