#pragma once

#include "game/ui/asset_context.h"
#include "game/ui/context_control.h"
#include "game/ui/windows/showcase/showcase_cells.h"

ENUM(ShowcaseCategory, Main, Info, Synergy)

// Below the showcase in focus: the menus to put in, what they earn together, and its level.
class ShowcaseWindowContext : public AssetContext, public ICustomBackButton {
 public:
  // Pages
  Property<ShowcaseCategory> ShowcaseType;
  Property<std::string> ShowcaseTitleText;  // of the two pages above the main one
  Property<bool> IsBackgroundActive, IsSynergyInfoButtonActive, IsSynergyPreviewActive;
  Collection<ShowcaseLevelInfoCellContext> LevelInfoCells;
  Collection<ShowcaseSynergyCellContext> SynergyCells;
  void OnClickInfo();
  void OnClickSynergy();
  void PressCloseButton() { OnBackRequested(); }
  void OnBackRequested() override;

  // Menus
  Collection<OrderRecipeCellContext> MenuCells;
  Property<bool> IsLocked;  // the value of the last menu cell
  Property<std::string> MenuCountText, TotalCoinSkillDescription, TotalMouseCoinSkillDescription;
  Property<std::string> SkillDescription;  // never set: the totals say it all
  Ref<SceneObject> RecommendButton;        // never set: no guide points at it
  void PressRecommendMenuButton();

  // The level. The first press shows what the next one brings, the second pays
  Property<std::string> LevelText, LevelUpCostText, ShowcaseCapacityText, ExtraProductionRateText;
  Property<Picture> ShowcaseSprite;
  Property<bool> IsMaxLevel, IsLevelUpMode, CanUpgradeCapacity, CanUpgradeExtraProductionRate;
  Property<bool> IsFeedbackActive;
  Event<> FeedbackTrigger;
  Event<std::string> CapacityToolTipTrigger, ExtraProductionRateToolTipTrigger;
  void LevelUp();
  void OnClickCapacity();
  void OnClickExtraProductionRate();

  void Initialize() override;
  void Dispose() override;
  void Refresh();

 protected:
  void RefreshAsset() override { Refresh(); }
  void OnAssetChanged(ChangeEventType type, const std::any& details) override;
  void OnHiding() override;

 private:
  void ShowPage(ShowcaseCategory page);
  void FillMenus();
  void FillSynergies();
  void RefreshSynergies();
  void EnterLevelUpMode();
  void GetOutOfLevelUpMode();
  void UpdateUI();
  void BuyLevel();
  void InvokeFeedback();
  static void ClearIsNewFlag();

  int _showcaseIndex = 0;
};
