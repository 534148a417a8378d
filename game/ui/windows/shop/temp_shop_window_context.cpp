#include "game/ui/windows/shop/temp_shop_window_context.h"

#include "game/app/services/ad_manager.h"
#include "game/ui/collect_effect.h"
#include "game/ui/ui_navigation.h"

FIELDS(TempShopWindowContext, PurchaseCash, PressCancel)

void TempShopWindowContext::PurchaseCash() {
  if (!_watchingAd) _watchingAd = StartRoutine(GrantAfterAd());
}

Task<> TempShopWindowContext::GrantAfterAd() {
  constexpr int CashPerAd = 5;
  if (!co_await AdManager::Instance()->ShowRewardAd(AdEntryPoint::Shop)) co_return;
  Item cash(ItemType::Cash, CashPerAd);
  Item::AddItem(cash, ItemChangeReason::Shop);
  CollectEffect::ExecuteEffect(cash);
}

void TempShopWindowContext::PressCancel() { UINavigation::Pop(); }
