#pragma once

#include "game/ui/window_context.h"

// The page of one recipe, with a live picture of the menu from a camera of its own.
class RecipeInfoWindowContext : public WindowContext {
 public:
  Property<std::string> MenuNameTerm, MenuDescriptionTerm;
  Property<std::string> Level, CookTime, IncomeMultiplier;
  Property<bool> HasLevel, IsMaxLevel;
  Property<bool> HasUpgrade, HasUpgradeNotification;

  static void Open(int recipeIndex);  // for a learnt recipe; opens above an app of the phone
  static std::string MultiplierText(int level);

  void Initialize() override;
  void SetRecipe(int recipeIndex);
  void UpgradeRecipe();  // asks first

 protected:
  void OnFocus() override;
  void OnDefocus() override;

 private:
  void ShowMenu() const;
  int _recipeIndex = 0;
};
