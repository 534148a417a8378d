#pragma once

// The cell of a recipe in a book, a plan or a showcase, whichever others stand there.
auto& CellOfRecipe(const auto& cells, int recipe) {
  for (auto& cell : cells)
    if (cell->RecipeIndex.Get() == recipe) return *cell;
  throw std::runtime_error(fmt::format("recipe {} has no cell", recipe));
}
