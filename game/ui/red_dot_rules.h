#pragma once

#include "game/foundation/red_dot_so.h"

// What lights the red dots of the game. Most are asked about one thing, whose index is the parameter.

// ---- recipes: one can be unlocked or levelled up
struct RecipeCellRedDotSO : RedDotSO<bool> {
  bool GetStatus(std::optional<int> recipeIndex) override;
};
struct RecipeCategoryRedDotSO : RedDotSO<bool> {
  bool GetStatus(std::optional<int> firstRecipeIndex) override;
};
struct RecipeAppRedDotSO : RedDotSO<bool> {
  bool GetStatus(std::optional<int>) override;
};

// ---- showcases: a menu is new
struct ShowcaseMenuCellRedDotSO : RedDotSO<bool> {
  bool GetStatus(std::optional<int> recipeIndex) override;
};
struct ShowcaseRedDotSO : RedDotSO<bool> {
  bool GetStatus(std::optional<int>) override;
};

// ---- skins: one was not looked at yet
struct SkinCellRedDotSO : RedDotSO<bool> {
  bool GetStatus(std::optional<int> skinIndex) override;
};
struct SkinTypeRedDotSO : RedDotSO<bool> {
  bool GetStatus(std::optional<int> skinType) override;
};
struct SkinRedDotSO : RedDotSO<bool> {
  bool GetStatus(std::optional<int>) override;
};

// ---- the cafe
struct TowerRedDotSO : RedDotSO<bool> {  // one can be built
  bool GetStatus(std::optional<int>) override;
};
struct StaffingRedDotSO : RedDotSO<bool> {  // a mouse can be hired
  bool GetStatus(std::optional<int>) override;
};
struct BeanPackagingRedDotSO : RedDotSO<bool> {  // it waits for beans
  bool GetStatus(std::optional<int>) override;
};
struct WorldMapPrestigeCellRedDotSO : RedDotSO<bool> {  // a cafe can be renovated
  bool GetStatus(std::optional<int> cafeIndex) override;
};
struct ShopCellRedDotSO : RedDotSO<bool> {  // a product was not looked at yet
  bool GetStatus(std::optional<int> shopIndex) override;
};
