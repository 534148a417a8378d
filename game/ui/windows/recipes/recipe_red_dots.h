#pragma once

#include "game/ui/red_dot_rule.h"

// A recipe can be unlocked or levelled up: this one, one of a category, or any that the player can pay by now. There
// are so many that the app would call for good.
struct RecipeRedDotRule : RedDotRule {
  RedDotCauses DependsOn() override { return {SaveDataName::RecipeData}; }
};
struct RecipeCellRedDotSO : RecipeRedDotRule {
  bool GetStatus(std::optional<int> recipeIndex) override;
};
struct RecipeCategoryRedDotSO : RecipeRedDotRule {
  bool GetStatus(std::optional<int> firstRecipeIndex) override;
};
struct RecipeAppRedDotSO : RecipeRedDotRule {
  bool GetStatus(std::optional<int>) override;
  RedDotCauses DependsOn() override { return {SaveDataName::RecipeData, ChangeEventType::Cash}; }
};
