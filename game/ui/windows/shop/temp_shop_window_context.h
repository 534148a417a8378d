#pragma once

#include "game/data/items/item.h"
#include "game/ui/cash_window_context.h"

// A little cash for an ad.
class TempShopWindowContext : public CashWindowContext {
 public:
  Property<std::string> Offer;

  static Item CashForAd();

  void Initialize() override;
  void PurchaseCash();
  void PressCancel();

 private:
  Task<> GrantAfterAd();

  Routine _watchingAd;
};
