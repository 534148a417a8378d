#pragma once

#include "game/ui/cash_window_context.h"

// A little cash for an ad.
class TempShopWindowContext : public CashWindowContext {
 public:
  void PurchaseCash();
  void PressCancel();

 private:
  Task<> GrantAfterAd();

  Routine _watchingAd;
};
