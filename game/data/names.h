#pragma once

// Names of things, in the player's language.
std::string CafeNameOf(int cafeIndex);  // "Cafe 2" is the second, with the index 1; the first has its own name
std::string CafeTermOf(int cafeIndex);  // the key of that name
int CafeNumberOf(int cafeIndex);        // its "{[VALUE]}", as players count from one
std::string WithCafe(const std::string& text, int cafeIndex);  // the text with that name as its "{[CAFE]}"
std::string TowerNameOf(int towerIndex);
std::string ProductNameOf(int productIndex);  // a menu or an ingredient
std::string ProductTermOf(int productIndex);  // the key of that name
std::string ManagerNameOf(int managerIndex);
std::string BeanNameOf(int beanIndex);
std::string SkinNameOf(int skinIndex);
std::string ShopProductNameOf(int shopIndex);
std::string SeasonNameOf(int seasonIndex);
std::string SeasonalProductNameOf(int productIndex);
