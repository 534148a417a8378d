/*
 * Counts ad removal as on offer while the shop sells it or a bought one waits in storage, and
 * leaves the focus mode before opening its page.
 */
#include "game/ui/windows/boxes/shop_links.h"

#include "game/data/tables/product_id.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "game/ui/windows/shop/shop_detail_window_context.h"

bool HasRemoveAdOffer() {
  auto& shop = GameLogic::Shop();
  return shop.IsOffered(ProductId::Growth3) || shop.IsWaitingInStorage(ProductId::Growth3);
}

void OpenRemoveAdOffer() {
  ContextOf<FocusModeWindowContext>()->LeaveFocusMode();
  ShopDetailWindowContext::Open(ProductId::Growth3);
}
