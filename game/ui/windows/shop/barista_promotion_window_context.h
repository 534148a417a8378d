#pragma once

#include "game/ui/ad_button_context.h"

ENUM(BaristaPromotionState, InPromotion, Hired, InBreak)

// A barista works for some minutes in return for an ad, the first time for free, and then takes a break.
class BaristaPromotionWindowContext : public WindowContext {
 public:
  Property<::BaristaPromotionState> BaristaPromotionState;
  Property<std::string> RemainTime;  // of the work, or of the break
  Property<std::string> BaristaHireTime, BaristaPackagePrice;
  Property<bool> IsShopOpen;
  Property<std::shared_ptr<AdButtonContext>> AdButton;
  Property<bool> IsFreeAd;

  static int SecondsOfBreakLeft();  // counted from the hire, so this includes the work

  void Initialize() override;
  void Dispose() override;

  void OnAdButtonClicked();
  void PressGoToShop();
  void PressCancel();

 private:
  void OnShowing() override;
  void OnHiding() override;

  void Refresh();
  void RefreshPrice();
  void ShowScene();
  Task<> HireAfterAd();
  void GrantReward();

  Ref<SceneObject> _scene;
  Routine _clock, _watchingAd;
};
