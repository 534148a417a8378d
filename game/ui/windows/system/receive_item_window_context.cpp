/*
 * Fills one shared window with cells for what was received, and plays their effects on arrival and
 * on collection. The Set methods replace the content and the Add methods append to it, so a caller
 * sets first and adds afterwards. Open fills the context before it pushes the window.
 */
#include "game/ui/windows/system/receive_item_window_context.h"

#include "game/data/items/parcel.h"
#include "game/foundation/haptic_util.h"
#include "game/progression/story/story_manager.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"

FIELDS(ReceiveItemWindowContext, Title, IsShopStorageItems, Items, Note, OnClickConfirm)

void ReceiveItemWindowContext::Open(const std::string& title, const std::vector<Item>& items) {
  ContextOf<ReceiveItemWindowContext>()->SetReceiveItems(title, items);
  UINavigation::Push(WindowName::ReceiveItem);
}

void ReceiveItemWindowContext::OnShowing() { HapticUtil::PlayPresetSuccess(); }

void ReceiveItemWindowContext::Add(std::shared_ptr<ItemCellContext> cell) {
  Items.Add(cell);
  cell->InvokeFeedback();
}

void ReceiveItemWindowContext::AddReceiveItems(const std::vector<Item>& items) {
  // The items pass through OpenParcels first, so there may be more or fewer cells than items
  // handed in.
  for (auto& item : OpenParcels(items)) Add(Make<ItemCellContext>(item));
}

void ReceiveItemWindowContext::AddShopCoreReceiveItems(const std::vector<int>& coreRewards) {
  for (int reward : coreRewards) Add(Make<ShopCoreItemCellContext>(reward));
}

void ReceiveItemWindowContext::SetReceiveItems(const std::string& title, const std::vector<Item>& items,
                                               bool isShopStorageItems) {
  Title.Set(title);
  IsShopStorageItems.Set(isShopStorageItems);
  // The context is used again for each opening, so the last note would otherwise remain.
  Note.Set("");
  ClearItems();
  AddReceiveItems(items);
}

void ReceiveItemWindowContext::SetReceiveProduct(const std::string& title, int shopIndex, bool isShopStorageItems) {
  // The empty list clears the old cells while the title and the storage flag are set; the
  // product's cell is then the only one.
  SetReceiveItems(title, {}, isShopStorageItems);
  Add(Make<ShopStorageItemCellContext>(shopIndex));
}

void ReceiveItemWindowContext::OnClickConfirm() {
  // The effects start before the pop, while the window is still open.
  for (auto& cell : Items) cell->PlayCollectEffect();
  UINavigation::Pop();
  if (IsShopStorageItems.Get()) StoryManager::Instance()->PlayHint(StoryId::StoredProduct);
}
