#pragma once

// Moves the lists around an element that is out of their sight, so that it stands in the middle. False: none has moved.
bool ScrollIntoSight(SceneObject& element);
bool ScrollRowIntoSight(const SceneObject& window, const std::string& list, int row);  // false also if there is none

// Shows the first row of a list that is wanted, once the list is laid out. False: there is none.
template <class Cell>
bool ScrollToFirst(const SceneObject& window, const std::string& list, const Collection<Cell>& cells,
                   bool (Cell::*isWanted)() const) {
  auto first = std::ranges::find_if(cells, [=](auto& cell) { return ((*cell).*isWanted)(); });
  if (first == cells.end()) return false;
  ScrollRowIntoSight(window, list, static_cast<int>(first - cells.begin()));
  return true;
}
