#pragma once

#include "game/ui/ad_button_context.h"
#include "game/ui/value_contexts.h"
#include "game/ui/windows/shop/shop_cell_context.h"

// The manager who drops in today and can be hired for cash. For an ad somebody else comes.
class ManagerVisitShopCellContext : public ShopCellContext {
 public:
  Collection<ColorContext> RarityStars;
  Event<> OnRefreshProductTrigger;  // hired, or somebody else has come

  // Sending the visitor away.
  Property<std::shared_ptr<AdButtonContext>> AdButton;
  Property<bool> IsAdWatchable, IsReGachable;   // it is time; there is somebody else
  Property<bool> IsRefreshManagerConfirmPopup;  // the player is being asked about it
  Property<std::string> AdButtonRefreshRemainTime;

  using ShopCellContext::ShopCellContext;
  void Initialize() override;
  void Dispose() override;
  void Refresh() override;
  void OnClick() override;

  void ClickAdButton();
  void SetRefreshManagerConfirmPopup(bool isOpen) { IsRefreshManagerConfirmPopup.Set(isOpen); }

 private:
  void OnShowing() override;
  void OnHiding() override { StopRoutine(_clock); }
  void HandleBuyProductResult(BuyProductResult result) override;

  void ShowVisitor(int managerIndex);
  void RefreshAdButton();
  Task<> ReGachaManagerIndex();

  std::optional<Answer<>> _grant;  // of the last one who was hired
  Item _hired;
  Routine _clock, _sendingAway;
};
