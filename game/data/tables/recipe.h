#pragma once

#include "game/data/tables/row.h"

namespace DataTable {
ENUM(RecipeCategory, Coffee = 20000, Donut = 20100, Cake = 20200, Smoothie = 20300, IceCream = 20400, Macaron = 20500,
     Eclair = 20600, MilleFeuille = 20700)
ENUM(RecipeType, Drink, Food)

// What towers make: ingredients and menus.
struct Product : Row {
  int Index = 0;
  std::string Name;
  float CookTime = 0;  // seconds

  int GetKey() { return Index; }
};

// A menu that can be learnt.
struct Recipe : Row {
  int Index = 0;
  int SortOrder = 0;
  std::string Name;
  RecipeCategory Category{};
  RecipeType Type{};
  int MainIngredient = 0;  // the menu tower
  int SubIngredient00 = 0, SubIngredient01 = 0, SubIngredient02 = 0, SubIngredient03 = 0;

  std::vector<int> SubIngredients;  // sorted
  std::vector<int> Ingredients;     // the main one, then the others
  int GetKey();
};

// The levels are the same for all recipes.
struct RecipeLevel : Row {
  int Level = 0;
  double Multiplier = 0;  // of the price of the menu
  int Condition = 0;      // experience for the next level
  int Price = 0;          // cash for the next level

  int GetKey() { return Level; }
};
}  // namespace DataTable

// The recipes that the rules refer to.
namespace RecipeId {
constexpr int Espresso = 20000;
constexpr int Americano = 20001;
constexpr int Latte = 20002;
constexpr int PlainDonut = 20100;
constexpr int DripCoffee = 40000;
}  // namespace RecipeId

// A category has the hundred recipes of one menu tower.
constexpr DataTable::RecipeCategory CategoryOfRecipe(int recipeIndex) {
  return DataTable::RecipeCategory(recipeIndex / 100 * 100);
}
