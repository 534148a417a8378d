/*
 * Tells whether an item's Id refers to something that exists, by looking it up in the data table
 * for its type or checking it against fixed choices. The tables must be loaded first, or their
 * items count as unknown.
 */
#include "game/data/items/known_items.h"

#include "game/data/data_container.h"

bool IsKnown(const Item& item) { return IsKnown(item, *DataContainer::Instance()); }

bool IsKnown(const Item& item, const DataContainer& tables) {
  constexpr int rarestManager = 4;
  auto isIn = [&](auto& choices) { return std::ranges::count(choices, item.Id) > 0; };
  switch (item.ItemType) {
    case ItemType::Manager:
      return tables.ManagerDict.Find(item.Id);
    case ItemType::RandomManager:
      // The Id is a rarity here, not a key of ManagerDict, so 1 to 4 are valid.
      return item.Id >= 1 && item.Id <= rarestManager;
    case ItemType::BeanCard:
      return tables.CoffeeBeanDict.Find(item.Id);
    case ItemType::Skin:
      return tables.SkinDict.Find(item.Id);
    case ItemType::Logo:
      return tables.LogoDict.Find(item.Id);
    case ItemType::Trophy:
      return tables.AchievementDict.Find(FirstStepOfTrophy(item.Id));
    case ItemType::ShopPackage:
      return tables.ShopDict.Find(item.Id);
    case ItemType::ItemPack:
      return tables.ItemPackDict.Find(item.Id);
    case ItemType::CafePassExp:
      return tables.CafePassDict.Find(item.Id);
    case ItemType::SeasonalTicket:
      return tables.SeasonalProductDict.Find(item.Id);
    case ItemType::CoinTicket:
    case ItemType::MouseCoinTicket:
      return isIn(CoinTicketHours);
    case ItemType::TimeSkipTicket:
      return isIn(TimeSkipTicketMinutes);
    case ItemType::None:
    case ItemType::Worker:
    case ItemType::SeasonalProduct:
    case ItemType::TipBoxSkin:
      return false;  // players cannot own them
    default:
      // The Id of the remaining types is not checked. A new type whose Id refers to a table needs
      // its own case above.
      return true;
  }
}
