/*
 * Lists the columns of the product and recipe tables and derives a recipe's ingredient lists from
 * its numbered columns.
 */
#include "game/data/tables/recipe.h"

namespace DataTable {
FIELDS(Product, Index, Name, CookTime)
FIELDS(Recipe, Index, SortOrder, Name, Category, Type, MainIngredient, SubIngredient00, SubIngredient01,
       SubIngredient02, SubIngredient03)
FIELDS(RecipeLevel, Level, Multiplier, Condition, Price)

int Recipe::GetKey() {
  SubIngredients = FilledNumbers({SubIngredient00, SubIngredient01, SubIngredient02, SubIngredient03});
  // Columns 30, 0, 10, 20 end up as 10, 20, 30, so their order in the table does not matter.
  std::ranges::sort(SubIngredients);
  Ingredients = {MainIngredient};
  Ingredients.insert(Ingredients.end(), SubIngredients.begin(), SubIngredients.end());
  return Index;
}
}  // namespace DataTable
