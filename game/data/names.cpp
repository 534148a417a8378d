/*
 * Turns the indexes of the tables into names by building a text key such as "Tower/3" and looking
 * it up in the player's language. Functions that end in TermOf return the key alone, for callers
 * that do the lookup themselves. A cafe's name takes one more step, since its number is put into
 * the text.
 */
#include "game/data/names.h"

#include "game/data/data_container.h"
#include "texts/UI.h"

std::string CafeNameOf(int cafeIndex) {
  return WithValue(Localization::Text(CafeTermOf(cafeIndex)), CafeNumberOf(cafeIndex));
}

// Index 0 has a key of its own; all other cafes share one key and differ only in the number.
std::string CafeTermOf(int cafeIndex) { return cafeIndex == 0 ? ScriptTerms::UI::SpCafeId : ScriptTerms::UI::CafeId; }

// The cafe with the index 1 is shown as number 2.
int CafeNumberOf(int cafeIndex) { return cafeIndex + 1; }

std::string WithCafe(const std::string& text, int cafeIndex) {
  return Localization::Fill(text, {{LocalizeParams::Cafe, CafeNameOf(cafeIndex)}});
}

std::string TowerNameOf(int towerIndex) { return Localization::Text(fmt::format("Tower/{}", towerIndex)); }

std::string ProductNameOf(int productIndex) { return Localization::Text(ProductTermOf(productIndex)); }

std::string ProductTermOf(int productIndex) { return fmt::format("Product/{}", productIndex); }

std::string ManagerNameOf(int managerIndex) { return Localization::Text(fmt::format("Manager/{}/Name", managerIndex)); }

std::string BeanNameOf(int beanIndex) { return Localization::Text(fmt::format("CoffeeBean/{}", beanIndex)); }

// The key contains the skin's category as well as its index, so the skin must have a row in the
// table.
std::string SkinNameOf(int skinIndex) {
  auto category = DataContainer::Instance()->SkinDict.at(skinIndex).Category;
  return Localization::Text(fmt::format("Skin/{}/{}", EnumName(category), skinIndex));
}

std::string ShopProductNameOf(int shopIndex) { return Localization::Text(fmt::format("Shop/Product/{}", shopIndex)); }

std::string SeasonNameOf(int seasonIndex) {
  return Localization::Text(fmt::format("SeasonEvent/Title/{}", seasonIndex));
}

std::string SeasonalProductNameOf(int productIndex) {
  return Localization::Text(fmt::format("SeasonEvent/Product/{}", productIndex));
}
