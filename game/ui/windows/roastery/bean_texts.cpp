/*
 * Looks up beans and flavours in the data tables and turns them into texts and rows of stars. The
 * lists belong to the caller and are rebuilt on each call.
 */
#include "game/ui/windows/roastery/bean_texts.h"

#include "game/data/data_container.h"
#include "texts/UI.h"

// Meant for beans with a row in the table. The hand drip window uses Find, as the regular bean has
// none.
const DataTable::CoffeeBean& BeanOf(int beanIndex) { return DataContainer::Instance()->CoffeeBeanDict.at(beanIndex); }

std::string BeanNumberOf(int beanIndex) {
  return ScriptLocalization::UI::NumberSign() + std::to_string(BeanOf(beanIndex).Number);
}

std::string FlavorNameOf(int flavorIndex) {
  return Localization::Text(fmt::format("CoffeeBean/Flavor/{}", flavorIndex));
}

std::string ColoredFlavorNameOf(int flavorIndex) {
  auto& flavor = DataContainer::Instance()->CoffeeFlavorDict.at(flavorIndex);
  return fmt::format("<color={}>{}", flavor.Color, FlavorNameOf(flavorIndex));
}

void ShowFlavors(Collection<StringContext>& lines, const std::vector<int>& flavorIndexes) {
  DisposeAll(lines);
  for (int flavor : flavorIndexes) lines.Add(Make<StringContext>(ColoredFlavorNameOf(flavor)));
}

// The rarity is itself the number of stars, so 2 gives two and 0 leaves the row empty.
void ShowStars(Collection<BoolContext>& stars, int rarity) {
  DisposeAll(stars);
  for (int i = 0; i < rarity; i++) stars.Add(Make<BoolContext>(true));
}
