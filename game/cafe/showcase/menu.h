#pragma once

#include "game/data/tables/recipe.h"

// A finished menu that stands in the cafe.
class Menu : public Component {
 public:
  const DataTable::Product* ProductData = nullptr;

  static std::vector<Menu*> GetAllMenus();
  static std::vector<Menu*> GetAllMenus(int menuIndex);
  static std::vector<Menu*> GetAllMenusByCategory(int menuCategoryIndex);  // 20100 for all doughnuts
};
