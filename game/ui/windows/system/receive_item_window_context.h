#pragma once

#include "game/ui/item_cell_context.h"
#include "game/ui/window_context.h"

// Shows what the player has received. The code that opens it has already granted the items.
class ReceiveItemWindowContext : public WindowContext {
 public:
  Property<std::string> Title;
  Property<bool> IsShopStorageItems;  // from a purchase that goes to the storage
  Collection<ItemCellContext> Items;
  Property<std::string> Note;  // below them

  static void Open(const std::string& title, const std::vector<Item>& items);

  void SetReceiveItems(const std::string& title, const std::vector<Item>& items, bool isShopStorageItems = false);
  void SetReceiveProduct(const std::string& title, int shopIndex, bool isShopStorageItems);
  void ClearItems() { DisposeAll(Items); }
  void AddReceiveItems(const std::vector<Item>& items);
  void AddShopCoreReceiveItems(const std::vector<int>& coreRewards);
  void OnClickConfirm();
  void OnBack() override { OnClickConfirm(); }

 protected:
  void OnShowing() override;

 private:
  void Add(std::shared_ptr<ItemCellContext> cell);
};
