#pragma once

#include "game/foundation/red_dot_so.h"

// What lights the red dots of the game. The parameter is the recipe, the skin or the kind of skin.
class RecipeCellRedDotSO : public RedDotSO<bool> {
 public:
  bool GetStatus(std::optional<int> recipeIndex) override { return false; }
};

class ShowcaseMenuCellRedDotSO : public RedDotSO<bool> {
 public:
  bool GetStatus(std::optional<int> recipeIndex) override { return false; }
};

class ShowcaseRedDotSO : public RedDotSO<bool> {
 public:
  bool GetStatus(std::optional<int>) override { return false; }
};

class SkinCellRedDotSO : public RedDotSO<bool> {
 public:
  bool GetStatus(std::optional<int> skinIndex) override { return false; }
};

class SkinTypeRedDotSO : public RedDotSO<bool> {
 public:
  bool GetStatus(std::optional<int> skinType) override { return false; }
};

class SkinRedDotSO : public RedDotSO<bool> {
 public:
  bool GetStatus(std::optional<int>) override { return false; }
};
