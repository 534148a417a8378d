#pragma once

// The rows of one cafe or season, from a table that has the rows of all. Empty if it has none.
template <class Rows>
const Rows& RowsUnder(const OrderedMap<int, Rows>& table, int key) {
  static const Rows s_none;
  auto rows = table.Find(key);
  return rows ? *rows : s_none;
}
