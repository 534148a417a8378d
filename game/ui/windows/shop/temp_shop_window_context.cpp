#include "game/ui/windows/shop/temp_shop_window_context.h"

#include "game/app/services/ad_manager.h"
#include "game/data/data_container.h"
#include "game/ui/collect_effect.h"
#include "game/ui/ui_navigation.h"

FIELDS(TempShopWindowContext, Offer, PurchaseCash, PressCancel)

Item TempShopWindowContext::CashForAd() {
  return DataContainer::Instance()->GetShopDailyGiftRewards("CashOffer").at(0);
}

void TempShopWindowContext::Initialize() { Offer.Set(CashForAd().GetAmountString()); }

void TempShopWindowContext::PurchaseCash() {
  if (!_watchingAd) _watchingAd = StartRoutine(GrantAfterAd());
}

Task<> TempShopWindowContext::GrantAfterAd() {
  if (!co_await AdManager::Instance()->ShowRewardAd(AdEntryPoint::Shop)) co_return;
  Item cash = CashForAd();
  Item::AddItem(cash, ItemChangeReason::Shop);
  CollectEffect::ExecuteEffect(cash);
}

void TempShopWindowContext::PressCancel() { UINavigation::Pop(); }
