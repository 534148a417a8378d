#pragma once

#include "game/ui/red_dot_rule.h"

// A recipe can be unlocked, or levelled up with the cash at hand: this one, one of a category, or any.
struct RecipeRedDotRule : RedDotRule {
  RedDotCauses DependsOn() override { return {SaveDataName::RecipeData, ChangeEventType::Cash}; }
};
struct RecipeCellRedDotSO : RecipeRedDotRule {
  bool GetStatus(std::optional<int> recipeIndex) override;
};
struct RecipeCategoryRedDotSO : RecipeRedDotRule {
  bool GetStatus(std::optional<int> firstRecipeIndex) override;
};
struct RecipeAppRedDotSO : RecipeRedDotRule {
  bool GetStatus(std::optional<int>) override;
};
