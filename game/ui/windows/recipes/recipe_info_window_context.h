#pragma once

class RecipeInfoWindowContext : public Context {
 public:
  static void Open(int recipeIndex) {}
};
