#pragma once

#include "game/ui/resource_item_type_cell_context.h"
#include "game/ui/windows/shop/shop_cell_context.h"

// A product in the storage, with its icon.
class ShopStorageCellContext : public ShopCellContext {
 public:
  using ShopCellContext::ShopCellContext;
  void Refresh() override;
};

// Products bought with real money wait here until the player unpacks them.
class ShopStorageWindowContext : public WindowContext {
 public:
  Property<bool> IsEmpty;
  Collection<ShopStorageCellContext> Cells;
  Collection<ResourceItemTypeCellContext> ResourceItemCells;

  static void Open();
  void Initialize() override;
  void Dispose() override;
  void Refresh();

  void ReceiveProduct(int shopIndex);
  void ReceiveAllProducts();
  void PressEscapeButton();

 private:
  void OnShowing() override { Refresh(); }
  void OnShown() override;
  void RefreshWithShop();
};
