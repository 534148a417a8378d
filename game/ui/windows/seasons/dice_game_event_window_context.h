#pragma once

#include "game/ui/context_control.h"
#include "game/ui/item_cell_context.h"
#include "game/ui/resource_item_type_cell_context.h"
#include "game/ui/window_context.h"

// A product of the season, as a button that leads to the shop.
class SeasonalEventPackageContext : public Context {
 public:
  Property<bool> IsButtonActive, IsGlowParticleActive;
  Property<Picture> ProductIcon;
  Property<std::string> ProductName;

  explicit SeasonalEventPackageContext(int shopIndex);
  void PressButton();

 private:
  int _shopIndex;
};

// Above the dice table of the current season. Leads to all of the season's other windows, and back to the cafe.
class DiceGameEventWindowContext : public WindowContext, public ICustomBackButton {
 public:
  Property<std::string> EventName, EventRemainTime;
  Collection<ResourceItemTypeCellContext> ResourceItemCells;  // the tickets
  Collection<SeasonalEventPackageContext> SeasonalEventPackages;
  Property<bool> IsInfoPanelActive, IsShownTutorial;

  // The dice.
  Property<bool> IsPlayingGame;
  Property<int> SeasonalTicketCount;
  Collection<ItemCellContext> StoredItems;  // presents that the player gets with the drink
  Property<int> DiceThrowCount, IngredientSelectableDiceThrowCount;
  Property<float> DiceThrowRatio;  // on the way to an ingredient of the player's choice

  // The pass and the missions.
  Property<int> Level;
  Property<std::shared_ptr<ItemCellContext>> NextGoalRewardItem;
  Property<std::string> NextGoalRewardCountText;
  Property<bool> HasNextGoal, IsPaidPassPurchased, HasMissionNotification, HasRewardNotification;
  Property<Rgba> HasRewardBackgroundColor;

  void Initialize() override;
  void Dispose() override;

  void PlayGame();
  void OpenGrantIngredientWindow() { Open(WindowName::DiceGameGrantIngredient); }
  void OpenPassWindow() { Open(WindowName::DiceGamePass); }
  void PressMissionButton() { Open(WindowName::SeasonalEventMission); }
  void PressInfoButton() { IsInfoPanelActive.Set(true); }
  void CloseInfoPanel() { IsInfoPanelActive.Set(false); }
  void PressTutorialEndButton();
  void PressEscapeButton();
  void OnBackRequested() override;

 private:
  void OnShowing() override;
  void OnHiding() override;
  void OnFocus() override;
  void OnGameStart();
  void OnGameEnd();

  void Open(WindowName window) const;
  bool IsBusy() const;
  void RefreshDice();
  void RefreshPass();
  void RefreshPackages();
  void RefreshStoredItems();
  void RefreshRemainTime();

  Routine _leaving;
};
