#pragma once

#include "game/data/tables/manager.h"

class ManagerListCellContext;
class ManagerModel;

ENUM(LevelUpStatus, RequireBefore, RequireExp, Available, Complete)

// A level that a manager can reach, and what it brings.
class ManagerLevelInfoCellContext : public Context {
 public:
  Property<Picture> IconSprite;
  Property<std::string> Title, LevelTitle, Description, LevelUpButtonText;
  Property<bool> IsLocked, IsSelected, IsUpgradable;
  Property<::LevelUpStatus> LevelUpStatus;
  Event<int> OnSelected;

  ManagerLevelInfoCellContext(int index, int level, const ManagerModel* manager);  // none: the player does not have it
  static std::string DescriptionOf(const DataTable::ManagerLevel& row);            // empty if it brings nothing
  void PressSelect() { OnSelected.Raise(_index); }

 private:
  void SetStatus(int level, const ManagerModel* manager);
  int _index;
};

// The panel in which a manager is promoted.
class ManagerLevelInfoContext : public Context {
 public:
  Property<std::shared_ptr<ManagerListCellContext>> Manager;
  Collection<ManagerLevelInfoCellContext> Cells;  // from level 2
  Property<std::shared_ptr<ManagerLevelInfoCellContext>> SelectedCell;

  explicit ManagerLevelInfoContext(std::shared_ptr<ManagerListCellContext> manager);
  void Initialize() override;
  void Dispose() override;
  void SelectCell(int index);
  void PressLevelUpButton();

 private:
  int _selectedIndex = 0;
};
