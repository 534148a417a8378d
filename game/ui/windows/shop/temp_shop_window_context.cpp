#include "game/ui/windows/shop/temp_shop_window_context.h"

#include "game/app/services/ad_manager.h"
#include "game/cafe/collect_effect.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"

FIELDS(TempShopWindowContext, Cash, PurchaseCash, PressCancel)

void TempShopWindowContext::RefreshAsset() { Cash.Set(std::to_string(Saved::Resources()->Cash)); }

void TempShopWindowContext::OnAssetChanged(ChangeEventType type, const std::any&) {
  if (type == ChangeEventType::Cash) RefreshAsset();
}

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
