/*
 * Makes items from type names and adds up lists of items.
 */
#include "game/data/items/item.h"

namespace {
ItemType TypeOf(const std::string& name) {
  if (auto type = ParseEnum<ItemType>(name)) return *type;
  throw std::invalid_argument(fmt::format("\"{}\" is no type of item", name));
}
}  // namespace

Item::Item(const std::string& type, double amount, int id) : Item(TypeOf(type), amount, id) {}

std::vector<Item> Item::CollapseItemList(const std::vector<Item>& items) {
  std::vector<Item> sums;
  for (const Item& item : items) {
    // The id must match too. Coins keep their exponent there, so only mantissas of equal exponent
    // are added: 2 and 3 give 5.
    auto same =
        std::ranges::find_if(sums, [&](const Item& sum) { return sum.ItemType == item.ItemType && sum.Id == item.Id; });
    if (same == sums.end())
      sums.push_back(item);
    else
      same->Amount += item.Amount;
  }
  return sums;
}
