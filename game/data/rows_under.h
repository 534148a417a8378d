#pragma once

// The rows of one cafe or season, out of a table that holds those of all. Empty for one that has none.
template <class Rows>
const Rows& RowsUnder(const OrderedMap<int, Rows>& table, int key) {
  static const Rows s_none;
  auto rows = table.Find(key);
  return rows ? *rows : s_none;
}
