#pragma once

// Finds the cell of a recipe, for example in the recipe book or a showcase.
auto& CellOfRecipe(const auto& cells, int recipe) {
  for (auto& cell : cells)
    if (cell->RecipeIndex.Get() == recipe) return *cell;
  throw std::runtime_error(fmt::format("recipe {} has no cell", recipe));
}
