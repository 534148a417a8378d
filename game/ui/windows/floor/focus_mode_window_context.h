#pragma once

#include "game/cafe/focusable_object.h"
#include "game/ui/cost_context.h"
#include "game/ui/resource_item_type_cell_context.h"
#include "game/ui/window_context.h"

class Tower;

// Name, income and next level of the tower in focus.
class TowerFocusContext : public Context {
 public:
  Property<std::string> Name, Level, BeforeLevel, AfterLevel, DescriptionTerm, DiscountRemainCountText;
  Property<std::string> BeforeIncome, AfterIncome;  // now, and what the next levels add
  Property<std::string> UpgradeText;                // with their number, if a press buys several
  Dictionary DescriptionParams;
  Property<Picture> IncomeSprite;  // coins or cheese
  Property<std::shared_ptr<CostContext>> LevelUpCost, NotDiscountedLevelUpCost;
  Property<bool> IsDiscountActive;

  void Initialize() override;
  void Refresh(Tower& tower);
  void LevelUp();
  void MoveToNextTower() { MoveToTower(1); }
  void MoveToBeforeTower() { MoveToTower(-1); }

 private:
  void MoveToTower(int step);
  Ref<Tower> _tower;
  int _levels = 1;  // that the button shows
};

// What the player can do with the object that was tapped.
class FocusModeWindowContext : public WindowContext {
 public:
  Collection<ResourceItemTypeCellContext> ResourceItemCells;
  Property<std::shared_ptr<::TowerFocusContext>> TowerFocusContext;
  Property<bool> IsFocusTower, IsMoveTowerActive, IsMakeOrderActive, IsMakeOrderNotificationActive, IsCameraActive,
      IsCancelActive, IsSkinButtonActive;
  Property<bool> ShowPhotoRewardNotification;
  Ref<FocusableObject> FocusTarget;

  void Initialize() override;
  void SetContext(FocusableObject& target);
  void SetTower(Tower& tower);
  void ToggleCamera(bool isShown);  // the photo button, if the object has one
  void DisableCancelButton() { IsCancelActive.Set(false); }
  // Moves the focus to a neighbour in `ring`, without showing the whole floor in between.
  void MoveFocus(const std::vector<FocusableObject*>& ring, int step);
  void LeaveFocusMode();
  void OnBack() override { LeaveFocusMode(); }
  void PressTowerMoveButton();
  void PressMakeOrderButton();
  void PressPhotoButton();
  void PressSkinButton();

 protected:
  void OnShowing() override;
  void OnHiding() override { StopRoutine(_clock); }
  void OnFocus() override;
  void OnDequeued() override { ShowPhotoRewardNotification.Set(false); }

 private:
  Tower* TowerWithPanel() const;  // in focus, or none
  Routine _clock;
};
