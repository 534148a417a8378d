/*
 * Drops the unfilled cells of numbered columns, for the key functions of the other tables.
 */
#include "game/data/tables/row.h"

namespace DataTable {
FIELDS(Row, Status)

std::vector<::Item> FilledItems(std::initializer_list<Item> cells) {
  std::vector<::Item> items;
  for (const Item& cell : cells) {
    // Only the type decides: a cell with a type and an amount of 0 stays.
    if (cell.Type != ItemType::None) items.push_back(cell);
  }
  return items;
}

std::optional<::Item> FilledItem(const Item& cell) {
  if (cell.Type == ItemType::None) return {};
  return cell;
}

std::vector<int> FilledNumbers(std::initializer_list<int> cells) {
  std::vector<int> numbers(cells);
  // Order and duplicates stay: 5, 0, 7, 5 becomes 5, 7, 5.
  std::erase(numbers, 0);
  return numbers;
}
}  // namespace DataTable
