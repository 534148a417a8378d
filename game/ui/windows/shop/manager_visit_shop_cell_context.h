#pragma once

#include "game/progression/managers/manager_pick.h"
#include "game/ui/ad_button_context.h"
#include "game/ui/value_contexts.h"
#include "game/ui/windows/managers/manager_skill_cell_context.h"
#include "game/ui/windows/shop/shop_cell_context.h"

// Today's visiting manager, who can be hired for cash, or replaced by another one for an ad.
class ManagerVisitShopCellContext : public ShopCellContext {
 public:
  Collection<ColorContext> RarityStars;
  Property<std::shared_ptr<ManagerActiveSkillCellContext>> ActiveSkill;
  Property<std::shared_ptr<ManagerSkillCellContext>> PassiveSkill;
  Event<> OnRefreshProductTrigger;  // the visitor was hired or replaced

  // Sending the visitor away.
  Property<std::shared_ptr<AdButtonContext>> AdButton;
  Property<bool> IsAdWatchable, IsReGachable;   // the wait is over; another manager can come
  Property<bool> IsRefreshManagerConfirmPopup;  // the player is being asked about it
  Property<std::string> AdButtonRefreshRemainTime;

  using ShopCellContext::ShopCellContext;
  void Initialize() override;
  void Dispose() override;
  void Refresh() override;
  void OnClick() override;

  // Both show a tooltip.
  void OnClickActiveSkill(SceneObject& icon);
  void OnClickPassiveSkill(SceneObject& icon);

  void ClickAdButton();
  void SetRefreshManagerConfirmPopup(bool isOpen) { IsRefreshManagerConfirmPopup.Set(isOpen); }

 private:
  void OnShowing() override;
  void OnHiding() override { StopRoutine(_clock); }
  void HandleBuyProductResult(BuyProductResult result) override;

  void ShowVisitor(int managerIndex);
  void RefreshAdButton();
  Task<> ShowHired();
  Task<bool> AskToSendAway();
  Task<> ReGachaManagerIndex();

  Answer<std::vector<ManagerPick>> _reveal;  // of the last hire
  Routine _clock, _sendingAway;
};
