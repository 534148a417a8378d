#pragma once

#include "game/ui/asset_context.h"
#include "game/ui/windows/managers/manager_cell_context.h"

// The managers' app. It only holds the tabs: each of them opens a window over it.
class ManagerWindowContext : public WindowContext {
 public:
  Property<bool> IsManagementActive{true}, IsPlacementActive, IsCollectionActive;

  static void OpenManagerPlacement();  // from anywhere

  void OnClickManagement();
  void OnClickPlacement();
  void OnClickCollection() { OpenPage(WindowName::ManagerCollection); }

 private:
  void OpenPage(WindowName page);
};

// Base of the windows of those tabs. They follow the player's managers, and the back key leaves the app.
class ManagerPageContext : public AssetContext {
 public:
  void OnBack() override;

 protected:
  void OnAssetChanged(ChangeEventType type, const std::any& details) override;
};

// A manager in the list of all managers. The player may not have it yet.
class ManagerListCellContext : public ManagerCellContext {
 public:
  Property<bool> IsLocked;
  Property<std::string> FlavorText;

  explicit ManagerListCellContext(const DataTable::Manager& row);
  bool IsOwned() const { return !IsLocked.Get(); }
  bool IsPromotable() const { return IsLevelUpAvailable.Get(); }
  void Refresh();
  void OnClickInManagerList();
  void OnClickLevelUp(int selectedLevelInfoCellIndex);
};

class ManagerListWindowContext : public ManagerPageContext {
 public:
  Collection<ManagerListCellContext> Cells;  // the rarest first
  Property<std::string> ManagerCount;

  static bool HasNotification();  // one can be promoted
  void Initialize() override;
  void Dispose() override;
  void Refresh();
  void RefreshNotification();
  std::shared_ptr<ManagerListCellContext> CellOf(int managerIndex) const;  // or none

 private:
  void RefreshAsset() override { Refresh(); }
  void OnShowing() override;
  void OnFocus() override { RefreshNotification(); }
};
