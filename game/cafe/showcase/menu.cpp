#include "game/cafe/showcase/menu.h"

FIELDS(Menu)

namespace {
std::vector<Menu*> MenusWith(const std::function<bool(int menuIndex)>& fits) {
  auto menus = Menu::GetAllMenus();
  std::erase_if(menus, [&](Menu* menu) { return !menu->ProductData || !fits(menu->ProductData->Index); });
  return menus;
}
}  // namespace

std::vector<Menu*> Menu::GetAllMenus() { return Scenes::FindAll<Menu>(); }

std::vector<Menu*> Menu::GetAllMenus(int menuIndex) {
  return MenusWith([=](int index) { return index == menuIndex; });
}

std::vector<Menu*> Menu::GetAllMenusByCategory(int menuCategoryIndex) {
  return MenusWith([=](int index) { return static_cast<int>(CategoryOfRecipe(index)) == menuCategoryIndex; });
}
