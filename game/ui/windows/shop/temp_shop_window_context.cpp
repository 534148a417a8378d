/*
 * Gives cash for a rewarded ad, one grant at a time. The ad button leads to PurchaseCash, which
 * starts GrantAfterAd unless its routine is still held in _watchingAd. That routine also covers
 * the countdown in Pause, so presses during the wait are ignored.
 */
#include "game/ui/windows/shop/temp_shop_window_context.h"

#include "game/app/services/ad_manager.h"
#include "game/data/data_container.h"
#include "game/logic/buff_logic.h"
#include "game/logic/game_logic.h"
#include "game/ui/collect_effect.h"
#include "game/ui/ui_navigation.h"
#include "texts/UI.h"

FIELDS(TempShopWindowContext, Offer, AdButton, Pause, PressCancel)

Item TempShopWindowContext::CashForAd() {
  return DataContainer::Instance()->GetShopDailyGiftRewards("CashOffer").at(0);
}

void TempShopWindowContext::Initialize() {
  Offer.Set(CashForAd().GetAmountString());
  AdButton.Set(
      Make<AdButtonContext>(ScriptTerms::UI_Shortcut_Button::Ad, WindowName::TempShop, [this] { PurchaseCash(); }));
}

void TempShopWindowContext::Dispose() {
  CashWindowContext::Dispose();
  DisposePart(AdButton);
}

void TempShopWindowContext::PurchaseCash() {
  if (!_watchingAd) _watchingAd = StartRoutine(GrantAfterAd());
}

Task<> TempShopWindowContext::GrantAfterAd() {
  bool hasAds = !GameLogic::Buff().IsBuffActivatedAndValid(BuffType::RemoveAd);
  // A false result ends the routine before anything is granted. hasAds is read before this wait,
  // so a buff that changes during the ad doesn't matter.
  if (!co_await AdManager::Instance()->ShowRewardAd(AdEntryPoint::Shop)) co_return;
  Item cash = CashForAd();
  Item::AddItem(cash, ItemChangeReason::Shop);
  CollectEffect::ExecuteEffect(cash);
  if (!hasAds) co_await WaitAsForAd();
}

Task<> TempShopWindowContext::WaitAsForAd() {
  constexpr int lengthOfAnAd = 30;
  for (Pause.Set(lengthOfAnAd); Pause.Get() > 0; Pause.Set(Pause.Get() - 1)) co_await Seconds(1);
}

void TempShopWindowContext::PressCancel() { UINavigation::Pop(); }
