#pragma once

#include "game/ui/windows/managers/manager_skill_cell_context.h"
#include "game/ui/windows/managers/manager_window_context.h"

// One of the five desks of a cafe: taken, free, or not open yet.
class ManagerPlacementCellContext : public ManagerCellContext {
 public:
  Collection<ManagerSkillCellContext> Skills;  // the active skill of the manager at this desk
  Property<bool> IsManagerPlaced, IsEmpty, IsLocked;
  Property<std::string> ConditionText, ManagerFlavor;

  ManagerPlacementCellContext(const ::ManagerModel* manager, bool isEmpty, bool isLocked, int cafeIndex, int slotIndex);
  void OnClickInPlacement();

 private:
  void ExplainLock();
  int _cafeIndex, _slotIndex;
};

// The desks of one cafe: a window, and also a row of the list of cafes.
class ManagerPlacementWindowContext : public WindowContext {
 public:
  Property<std::string> Name;
  Collection<ManagerPlacementCellContext> Managers;
  Property<bool> IsLocked;  // the player does not have this cafe

  void SetManagerPlacement(int cafeIndex);
  void OnClickInPlacementList();
  void OnClickSkillInfo();
  void OnClickClose() { OnBack(); }
  void Dispose() override;

 private:
  void OnFocus() override { SetManagerPlacement(_cafeIndex); }  // a choice or a mastery may have changed them
  int _cafeIndex = 0;
};

class ManagerPlacementListWindowContext : public ManagerPageContext {
 public:
  Collection<ManagerPlacementWindowContext> Cells;

  void Refresh();
  void Dispose() override;

 private:
  void RefreshAsset() override { Refresh(); }
  void OnAssetChanged(ChangeEventType type, const std::any& details) override;
};
