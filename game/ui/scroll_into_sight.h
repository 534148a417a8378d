#pragma once

// If an element is out of view, scrolls the lists around it until it is in the middle. False: nothing has scrolled.
bool ScrollIntoSight(SceneObject& element);
bool ScrollRowIntoSight(const SceneObject& window, const std::string& list, int row);  // also false without such a row

// Scrolls to the first row for which `isWanted` is true, once the list is laid out. False: there is none.
template <class Cell>
bool ScrollToFirst(const SceneObject& window, const std::string& list, const Collection<Cell>& cells,
                   bool (Cell::*isWanted)() const) {
  auto first = std::ranges::find_if(cells, [=](auto& cell) { return ((*cell).*isWanted)(); });
  if (first == cells.end()) return false;
  ScrollRowIntoSight(window, list, static_cast<int>(first - cells.begin()));
  return true;
}
