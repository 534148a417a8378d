#pragma once

#include "game/data/items/item.h"

namespace DataTable {
// A row of a table. Its columns have the names of its members; a column that the table leaves out keeps its initial
// value. `GetKey` runs once, after the columns are set: it returns the key and fills the derived members.
struct Row {
  bool Status = false;  // only rows with this set are loaded
};

// The items of numbered columns, without the empty ones.
std::vector<::Item> FilledItems(std::initializer_list<Item> cells);
std::optional<::Item> FilledItem(const Item& cell);

// The numbers of numbered columns, without the zeros.
std::vector<int> FilledNumbers(std::initializer_list<int> cells);
}  // namespace DataTable
