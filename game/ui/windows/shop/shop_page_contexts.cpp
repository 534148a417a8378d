/*
 * Builds the tabs and pages of the shop from the product table and keeps them up to date. A page
 * splits its category into sub-categories and numbered groups, and each group makes one cell for
 * each of its products, on sale or not. Refresh runs down from page to group to cell, and
 * visibility comes back up: a group is active while at least one of its cells is. Offers can thus
 * start and end without cells being made or removed. Tabs read the table themselves and pass their
 * taps on to the shop window.
 */
#include "game/ui/windows/shop/shop_page_contexts.h"

#include "game/data/data_container.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/shop/manager_visit_shop_cell_context.h"
#include "game/ui/windows/shop/shop_cell_kinds.h"
#include "game/ui/windows/shop/shop_window_context.h"

FIELDS(ShopCategoryContext, Name, IsActive, IsSelected, HasNotification, OnClick)
FIELDS(ShopCategoryGroupContext, IsActive, HasTitle, Title, RemainTime, TemplateName, Cells, NavigationDots, Page)
FIELDS(ShopScrollWindowContext, CategoryGroups, IsSelected, DataTrigger)

using DataTable::ShopLayoutStyle;

namespace {

// The enumerator names are part of the text keys, "Shop/Title/<category>" or
// "Shop/Title/<category>/<sub-category>", so renaming one also means renaming its texts.
std::string TitleOf(ShopCategory category, std::optional<ShopSubCategory> subCategory) {
  return Localization::Text("Shop/Title/" + EnumName(category) + (subCategory ? "/" + EnumName(*subCategory) : ""));
}

// The template name also decides the class, because a template such as "TicketCell" needs
// properties that only its own class has. A name not listed here gets the plain cell.
std::shared_ptr<ShopCellContext> MakeCell(const DataTable::Shop& product) {
  if (product.CellPrefabName == "DailyGiftCell") return Make<DailyGiftShopCellContext>(product);
  if (product.CellPrefabName == "ManagerVisitCell") return Make<ManagerVisitShopCellContext>(product);
  if (product.CellPrefabName == "TicketCell") return Make<TicketShopCellContext>(product);
  if (product.CellPrefabName == "SkinCell") return Make<SkinShopCellContext>(product);
  return Make<ShopCellContext>(product);
}

}  // namespace

// Sub-categories with nothing on sale are included. Their tabs and groups are hidden by IsActive
// instead.
std::vector<ShopSubCategory> SubCategoriesOf(ShopCategory category) {
  std::vector<ShopSubCategory> found;
  for (auto& [index, product] : DataContainer::Instance()->ShopDict)
    if (product.Category == category && !std::ranges::count(found, product.SubCategory))
      found.push_back(product.SubCategory);
  return found;
}

// ---- tabs

ShopCategoryContext::ShopCategoryContext(::ShopCategory category, std::optional<::ShopSubCategory> subCategory)
    : Name(TitleOf(category, subCategory)), ShopCategory(category), ShopSubCategory(subCategory) {
  Refresh();
  RefreshNotification();
}

std::vector<const DataTable::Shop*> ShopCategoryContext::ProductsOnSale() const {
  std::vector<const DataTable::Shop*> products;
  for (auto& [index, product] : DataContainer::Instance()->ShopDict) {
    bool belongsHere = product.Category == ShopCategory && (!ShopSubCategory || product.SubCategory == ShopSubCategory);
    if (belongsHere && product.GetIsSale()) products.push_back(&product);
  }
  return products;
}

void ShopCategoryContext::Refresh() { IsActive.Set(ShopSubCategory && !ProductsOnSale().empty()); }

void ShopCategoryContext::RefreshNotification() {
  // Only products on sale are asked, so an offer that has ended can't light the tab.
  HasNotification.Set(std::ranges::any_of(ProductsOnSale(),
                                          [](auto product) { return GameLogic::Shop().IsFreeToday(product->Index); }));
}

void ShopCategoryContext::OnClick() {
  // The details lie above the pages, so they are closed before the page below is changed.
  if (UINavigation::IsCurrent(WindowName::ShopDetail)) UINavigation::Pop();
  if (ShopSubCategory)
    ContextOf<ShopWindowContext>()->SelectSubCategory(*ShopSubCategory);
  else
    ContextOf<ShopWindowContext>()->SelectMainCategory(ShopCategory);
}

// ---- groups

ShopCategoryGroupContext::ShopCategoryGroupContext(const std::vector<const DataTable::Shop*>& products)
    : SubCategory(products.at(0)->SubCategory), Group(products[0]->Group), _style(products[0]->LayoutStyle) {
  // The list must not be empty, and its products must share sub-category, group number and style,
  // since these are taken from the first one.
  for (auto product : products) Cells.Add(MakeCell(*product));
  HasTitle.Set(Group == 0);
  LayoutStyle.Set(EnumName(_style));
  // Needs the cells added above, because the leader is the first cell. A hard-coded group whose
  // first product has the index 1203 uses the template "1203"; without cells the name would be
  // "0".
  TemplateName.Set(_style == ShopLayoutStyle::HardCoded ? std::to_string(GroupLeaderProductIndex())
                                                        : LayoutStyle.Get());
}

void ShopCategoryGroupContext::Initialize() {
  Listen(Page.OnChanged, &ShopCategoryGroupContext::OnScrollSnapNavigated);
}

void ShopCategoryGroupContext::Dispose() {
  DisposeAll(Cells);
  DisposeAll(NavigationDots);
  Context::Dispose();
}

void ShopCategoryGroupContext::Refresh() {
  int active = 0;
  for (auto& cell : Cells) {
    cell->Refresh();
    if (cell->IsActive.Get()) active++;
  }
  IsActive.Set(active > 0);
  if (_style != ShopLayoutStyle::HorizontalBig && _style != ShopLayoutStyle::HorizontalSmall) return;
  // Pages count only the visible cards. If the player is on page 2 of three cards and one goes,
  // min(2, 1) moves them to page 1. With no cards left the page is kept, since 0 - 1 would not be
  // a valid one.
  if (active > 0) Page.Set(std::min(Page.Get(), active - 1));  // the last card may be gone
  // A single card gets no dots, as there is nothing to page through.
  MakePageDots(NavigationDots, active > 1 ? active : 0, Page.Get());
}

void ShopCategoryGroupContext::OnScrollSnapNavigated(int index) { LightPageDot(NavigationDots, index); }

// ---- pages

ShopScrollWindowContext::ShopScrollWindowContext(ShopCategory category) : Category(category) {
  for (auto subCategory : SubCategoriesOf(category)) {
    // The map sorts the groups by number, whatever their order in the table. A group gets an entry
    // only with its first product, so none is empty when its context is made.
    std::map<int, std::vector<const DataTable::Shop*>> groups;
    for (auto& [index, product] : DataContainer::Instance()->ShopDict)
      if (product.Category == category && product.SubCategory == subCategory) groups[product.Group].push_back(&product);
    for (auto& [number, products] : groups) CategoryGroups.Add(Make<ShopCategoryGroupContext>(products));
  }
}

void ShopScrollWindowContext::Dispose() {
  DisposeAll(CategoryGroups);
  Context::Dispose();
}

// The title of a sub-category is shown above its first visible group.
void ShopScrollWindowContext::Refresh() {
  std::set<ShopSubCategory> titled;
  for (auto& group : CategoryGroups) {
    group->Refresh();
    if (!group->IsActive.Get()) continue;
    // insert reports true only for the first group of a sub-category. Hidden groups are skipped
    // before this, so if the first one disappears, the title moves to the next visible one.
    group->HasTitle.Set(titled.insert(group->SubCategory).second);
    group->Title.Set(TitleOf(Category, group->SubCategory));
  }
}

void ShopScrollWindowContext::RefreshTimes() {
  for (auto& group : CategoryGroups)
    for (auto& cell : group->Cells)
      if (cell->IsActive.Get()) cell->RefreshTimes();
}

// Raises the position of the first visible group of the sub-category. Hidden groups are counted
// too, so the index fits CategoryGroups and not the visible groups alone. If none is visible, the
// page does not move.
void ShopScrollWindowContext::SelectSubCategory(ShopSubCategory subCategory) {
  for (int i = 0; i < CategoryGroups.Count(); i++) {
    if (!CategoryGroups[i]->IsActive.Get() || CategoryGroups[i]->SubCategory != subCategory) continue;
    DataTrigger.Raise(i);
    return;
  }
}

void ShopScrollWindowContext::RefreshNotification() {
  // Unlike the countdowns, badges are updated on hidden cells as well.
  for (auto& group : CategoryGroups)
    for (auto& cell : group->Cells) cell->RefreshNotification();
}

void ShopScrollWindowContext::RemoveNotification() {
  for (auto& group : CategoryGroups)
    for (auto& cell : group->Cells) cell->RemoveNotification();
}
