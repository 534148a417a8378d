/*
 * Walks the list once and keeps its order. A pack that has no row in the tables passes through
 * closed, like an ordinary item.
 */
#include "game/data/items/parcel.h"

#include "game/data/data_container.h"

std::vector<Item> OpenParcels(const std::vector<Item>& items) {
  std::vector<Item> contents;
  for (auto& item : items) {
    auto parcel = item.ItemType == ItemType::ItemPack ? DataContainer::Instance()->ItemPackDict.Find(item.Id) : nullptr;
    if (!parcel) {
      contents.push_back(item);
      continue;
    }
    for (Item packed : parcel->RewardItems) {
      // Two packs that hold 50 of an item each give one entry of 100.
      packed.Amount *= item.Amount;
      contents.push_back(packed);
    }
  }
  return contents;
}
