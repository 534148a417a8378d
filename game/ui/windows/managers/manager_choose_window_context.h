#pragma once

#include "game/ui/windows/managers/manager_placement_window_context.h"

// A manager who could take the desk.
class ManagerChooseCellContext : public ManagerCellContext {
 public:
  Property<bool> IsSelected;
  Property<bool> IsPlacedAnother;  // it has a desk in some cafe
  Property<std::string> PlacedCafe;
  Property<bool> HasNothingToDo;  // the cafe of the desk does not have the tower that it helps

  ManagerChooseCellContext(const ::ManagerModel& manager, bool isSelected, int targetCafeIndex);
  void OnClickInChooseManager();

 private:
  int _placedCafeIndex, _targetCafeIndex;
};

// The choice of a manager for one desk. Nothing changes until the player confirms.
class ManagerChooseWindowContext : public WindowContext {
 public:
  Property<std::shared_ptr<ManagerPlacementCellContext>> SelectedManager;
  Property<bool> IsSelectedManagerEmpty, IsManagerLocked;
  Property<std::string> ManagerUnlockText;
  Collection<ManagerChooseCellContext> Managers;  // those without a desk first

  void SetTargetCafeAndSlot(int cafeIndex, int slotIndex);
  void SetSelectedManager(int managerIndex, bool isInitialize = false);  // 0: none
  void AskToSelect(int managerIndex, const std::string& question);
  void OnClickChoose();
  void OnClickCancel() { OnBack(); }

 private:
  void RefreshLock();
  int _cafeIndex = 0, _slotIndex = 0;
  int _firstOccupant = 0, _selectedIndex = 0;
};
