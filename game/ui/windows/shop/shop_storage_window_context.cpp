/*
 * Shows the products waiting in the shop's storage and lets the player receive one or all of them.
 * The cells are rebuilt from the shop logic whenever the window is about to show and after
 * products are received, so they hold no state that must be kept in step. Receiving also refreshes
 * the shop window, whose HasStorageProduct flag comes from the same logic.
 */
#include "game/ui/windows/shop/shop_storage_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/logic/game_logic.h"
#include "game/progression/story/story_manager.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/shop/shop_window_context.h"

FIELDS(ShopStorageCellContext)
FIELDS(ShopStorageWindowContext, IsEmpty, Cells, ResourceItemCells, ReceiveAllProducts, PressEscapeButton)

void ShopStorageCellContext::Refresh() {
  ShopCellContext::Refresh();
  auto icon = ObjectFactory::GetShopProductIconSprite(ShopData->Index);
  // A product without an icon of its own borrows that of its first reward. With no rewards either,
  // the empty icon is set as it is.
  if (auto& rewards = ShopData->RewardItems; !icon && !rewards.empty())
    icon = ObjectFactory::GetItemTypeSprite(rewards[0].ItemType, rewards[0].Id);
  ProductSprite.Set(icon);
}

void ShopStorageWindowContext::Open() {
  // The shop goes underneath first, so that the Pop in PressEscapeButton leads back to it.
  if (GameLogic::Shop().IsOpen()) ShopWindowContext::Open();
  UINavigation::Push(WindowName::ShopStorage);
}

void ShopStorageWindowContext::Initialize() { AddCounters(ResourceItemCells, WindowName::ShopStorage, MainCurrencies); }

void ShopStorageWindowContext::Dispose() {
  WindowContext::Dispose();
  DisposeAll(Cells);
  DisposeAll(ResourceItemCells);
}

void ShopStorageWindowContext::Refresh() {
  DisposeAll(Cells);
  for (auto product : GameLogic::Shop().GetStorageProducts()) Cells.Add(Make<ShopStorageCellContext>(*product));
  IsEmpty.Set(Cells.Count() == 0);
}

// For players who closed the game before the storage was explained.
void ShopStorageWindowContext::OnShown() {
  if (!IsEmpty.Get() && GameLogic::Shop().IsOpen()) StoryManager::Instance()->PlayHint(StoryId::StoredProduct);
}

void ShopStorageWindowContext::RefreshWithShop() {
  Refresh();
  ContextOf<ShopWindowContext>()->Refresh();
}

void ShopStorageWindowContext::ReceiveProduct(int shopIndex) {
  if (GameLogic::Shop().ReceiveStorageProduct(shopIndex)) RefreshWithShop();
}

void ShopStorageWindowContext::ReceiveAllProducts() {
  // IsEmpty holds the result of the last Refresh, so a press on a storage shown as empty does
  // nothing.
  if (IsEmpty.Get()) return;
  GameLogic::Shop().ReceiveStorageProductsAll();
  RefreshWithShop();
}

void ShopStorageWindowContext::PressEscapeButton() { UINavigation::Pop(); }
