#pragma once

#include "game/data/items/item.h"
#include "game/ui/ad_button_context.h"
#include "game/ui/cash_window_context.h"

// A little cash for an ad. Without ads, the player waits as long as an ad would take, or the cash would be unlimited.
class TempShopWindowContext : public CashWindowContext {
 public:
  Property<std::string> Offer;
  Property<std::shared_ptr<AdButtonContext>> AdButton;
  Property<int> Pause;  // seconds until there is more

  static Item CashForAd();

  void Initialize() override;
  void Dispose() override;
  void PurchaseCash();
  void PressCancel();

 private:
  Task<> GrantAfterAd();
  Task<> WaitAsForAd();

  Routine _watchingAd;
};
