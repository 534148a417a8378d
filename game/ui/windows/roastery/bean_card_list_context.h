/*
 * Declares the sortable card list that the book and the packaging window share; each picks its
 * cell type and filter through InitializeList.
 */
#pragma once

#include "game/data/tables/coffee_bean.h"
#include "game/ui/window_context.h"
#include "game/ui/windows/roastery/bean_card_context.h"

// ChangeSortOrder steps through these in this order, and each name is also the key of its text
// under "UI/".
ENUM(BeanSortOrder, Amount, Rarity, Number)

// All kinds of bean cards, in the order that the player chooses.
class BeanCardListContext : public WindowContext {
 public:
  using Filter = std::function<bool(const DataTable::CoffeeBean&)>;

  Collection<BeanCardContext> Cells;
  Property<std::string> SortOrderName;
  Property<std::string> BeanCount;  // 7/16

  explicit BeanCardListContext(WindowName targetWindow) : _targetWindow(targetWindow) {}
  void Initialize() override;
  void Dispose() override;

  template <class Cell>
  void InitializeList(const Filter& filter = {}) {
    DisposeAll(Cells);
    for (int bean : CardsThat(filter)) Cells.Add(Make<Cell>(bean));
    // Every rebuild, such as a change of filter, drops the player's chosen order.
    _sortOrder = BeanSortOrder::Amount;
    // Called directly, so the new cells are counted and sorted even if the window is already open.
    OnShowing();
  }
  void Refresh();
  void ChangeSortOrder();
  void SortCells(BeanSortOrder order);  // only this time: the chosen order stays
  std::optional<int> GetCellChildIndex(int beanIndex) const;

 private:
  static std::vector<int> CardsThat(const Filter& filter);
  void OnShowing() override;

  WindowName _targetWindow;
  BeanSortOrder _sortOrder = BeanSortOrder::Amount;
};
