/*
 * Keeps a list of bean cards refreshed, counted and sorted. Each showing refreshes the cells first
 * and sorts them afterwards, since the ranks read amounts that the refresh updates. The sort order
 * is stepped by ChangeSortOrder and remembered, while SortCells can also apply another order once.
 */
#include "game/ui/windows/roastery/bean_card_list_context.h"

#include "game/data/data_container.h"
#include "game/data/tables/bean_id.h"
#include "game/foundation/collection_extensions.h"

FIELDS(BeanCardListContext, Cells, SortOrderName, BeanCount, ChangeSortOrder)

namespace {
// Cards are sorted by ascending rank.
std::tuple<int, int, int> RankOf(const BeanCardContext& cell, BeanSortOrder order) {
  if (order == BeanSortOrder::Number) return {0, 0, cell.NumberInt};
  // Larger amounts and rarities are negated to come first: amounts 3, 0 and -1 rank as -3, 0 and
  // 1, so cards never collected go last. Ties fall to rarity, then to the bean index.
  return {order == BeanSortOrder::Amount ? -cell.AmountInt : 0, -cell.RarityInt, cell.BeanIndex};
}
}  // namespace

void BeanCardListContext::Initialize() {
  FollowWindow(_targetWindow);
  // Sorting again also sets SortOrderName in the new language.
  Listen(Localization::OnChanged, [this] { SortCells(_sortOrder); });
}

void BeanCardListContext::Dispose() {
  DisposeAll(Cells);
  WindowContext::Dispose();
}

std::vector<int> BeanCardListContext::CardsThat(const Filter& filter) {
  std::vector<int> beans;
  for (auto& [index, bean] : DataContainer::Instance()->CoffeeBeanDict)
    if (index < BeanId::Regular && (!filter || filter(bean))) beans.push_back(index);
  return beans;
}

void BeanCardListContext::OnShowing() {
  Refresh();
  SortCells(_sortOrder);
}

void BeanCardListContext::Refresh() {
  for (auto& cell : Cells) cell->Refresh();
  auto collected = std::ranges::count_if(Cells, [](auto& cell) { return !cell->IsLocked.Get(); });
  BeanCount.Set(fmt::format("{}/{}", collected, Cells.Count()));
}

void BeanCardListContext::ChangeSortOrder() {
  auto orders = EnumValues<BeanSortOrder>();
  // Wraps around after the last order: Number is at 2, and (2 + 1) % 3 leads back to Amount at 0.
  _sortOrder = orders[(static_cast<size_t>(_sortOrder) + 1) % orders.size()];
  SortCells(_sortOrder);
}

void BeanCardListContext::SortCells(BeanSortOrder order) {
  Sort(Cells, [=](auto& one, auto& other) { return RankOf(*one, order) < RankOf(*other, order); });
  SortOrderName.Set(Localization::Text("UI/" + EnumName(order)));
}

std::optional<int> BeanCardListContext::GetCellChildIndex(int beanIndex) const {
  for (int i = 0; i < Cells.Count(); i++)
    if (Cells[i]->BeanIndex == beanIndex) return i;
  return {};
}
