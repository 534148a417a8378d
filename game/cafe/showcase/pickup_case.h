#pragma once

#include "game/cafe/showcase/shop_counter.h"

// Receives the menus of special orders. It is shown while there are any orders, and its bubble shows when one is done.
class PickupCase : public ShopCounter {
 public:
  PickupCase() : ShopCounter(45, {0, -1, 0}) {}
  static PickupCase* Get() { return Scenes::FindFirst<PickupCase>(); }  // or null
  static void Receive(int menuIndex);                                   // shows it for a moment

  void RefreshVisible();
  void AddInteractableBubble();
  void RefreshInteractableBubbleIcon();

  void OnClick() { OnClickObject(); }
  void OnClickObject() override;
  void OnClickBubble() override;

  void Started() override { RefreshVisible(); }
  void Disabled() override;

 protected:
  void OnFocused() override;
  void OnFocusModeDequeued() override;

 private:
  bool _isVisible = false;
};
