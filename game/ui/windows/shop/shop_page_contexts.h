#pragma once

#include "game/ui/value_contexts.h"
#include "game/ui/windows/shop/shop_cell_context.h"

using DataTable::ShopCategory;
using DataTable::ShopSubCategory;

// A tab of the shop: of a main category, or of one of its sub-categories.
class ShopCategoryContext : public Context {
 public:
  Property<std::string> Name;
  Property<bool> IsActive;  // only of a sub-category: something of it is on sale
  Property<bool> IsSelected;
  Property<bool> HasNotification;  // something of it is free today
  const ::ShopCategory ShopCategory;
  const std::optional<::ShopSubCategory> ShopSubCategory;

  explicit ShopCategoryContext(::ShopCategory category, std::optional<::ShopSubCategory> subCategory = {});
  void Refresh();
  void RefreshNotification();
  void OnClick();

 private:
  std::vector<const DataTable::Shop*> ProductsOnSale() const;
};

// Products shown together on a page: as rows, as a grid, or side by side with a dot for each.
class ShopCategoryGroupContext : public Context {
 public:
  Property<bool> IsActive, HasTitle;
  Property<std::string> Title;
  Property<std::string> RemainTime;  // beside the title; no group has a time of its own yet
  Property<std::string> LayoutStyle;
  Property<std::string> TemplateName;  // the style, or the first product of a group with a look of its own
  Collection<ShopCellContext> Cells;
  Collection<BoolContext> NavigationDots;
  Property<int> Page;
  const ShopSubCategory SubCategory;
  const int Group;

  explicit ShopCategoryGroupContext(const std::vector<const DataTable::Shop*>& products);
  void Initialize() override;
  void Dispose() override;
  void Refresh();
  int GroupLeaderProductIndex() const { return Cells.Count() > 0 ? Cells[0]->ShopData->Index : 0; }

 private:
  void OnScrollSnapNavigated(int index);

  DataTable::ShopLayoutStyle _style;
};

// The page of a main category.
class ShopScrollWindowContext : public Context {
 public:
  Collection<ShopCategoryGroupContext> CategoryGroups;
  Property<bool> IsSelected;
  Event<int> DataTrigger;  // scrolls to the group at this index
  const ShopCategory Category;

  explicit ShopScrollWindowContext(ShopCategory category);
  void Dispose() override;
  void Refresh();
  void RefreshTimes();
  void SelectSubCategory(ShopSubCategory subCategory);
  void RefreshNotification();
  void RemoveNotification();
};

// In the order of the table.
std::vector<ShopSubCategory> SubCategoriesOf(ShopCategory category);
