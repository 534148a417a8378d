#pragma once

#include "game/ui/context_control.h"
#include "game/ui/resource_item_type_cell_context.h"
#include "game/ui/value_contexts.h"
#include "game/ui/window_context.h"

// The panel of the cheese truck: its load, and its next level for gems.
class PaidCheeseTowerWindowContext : public WindowContext, public ICustomBackButton {
 public:
  Collection<ResourceItemTypeCellContext> ResourceItemCells;
  Property<bool> IsTowerPurchased;
  Property<std::string> TitleText;

  // The load.
  Property<float> SliderValue, RewardGrantableRatio;
  Property<std::string> MaxMinute, ElapsedMinuteText, MouseCoinText;
  Property<std::shared_ptr<StringContext>> MouseCoinReward;
  Property<bool> IsRewardGrantable;
  Item PurchaseCostItem;  // what MouseCoinReward shows

  // The level. The first press shows the next one, the second buys it.
  Property<bool> IsMaxLevel, IsLevelUpMode;
  Property<std::string> LevelText, LevelUpCostText, UpgradeText, EfficiencyText;

  // A warning that the last cafe would get more of the load. The player can switch it off until tomorrow.
  Property<bool> IsWarnPopupOpen, ShouldIgnoreWarn;
  Property<std::string> WarnDescriptionText, WarnLastCafeText;

  void Initialize() override;
  void Dispose() override;
  void Refresh();
  void Refresh(int cafeIndex);  // also for a card about another cafe

  void GetReward();
  void GrantRewardDespiteWarning();
  void SetWarnPopupActive(bool isActive) { IsWarnPopupOpen.Set(isActive); }
  void CloseWarnPopup() { SetWarnPopupActive(false); }
  void EnterLevelUpMode();
  void OnClickMouseCoin(SceneObject& button);
  void OnClickEfficiency(SceneObject& button);
  void PressCloseButton() { OnBackRequested(); }
  void OnBackRequested() override;

 protected:
  void OnShowing() override;
  void OnHiding() override { StopRoutines(); }

 private:
  void ShowFigures(int level, const BigNumber& reward);
  void Unload();
  void LevelUp();
  void LeaveLevelUpMode();
};
