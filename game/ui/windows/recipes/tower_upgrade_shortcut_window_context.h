#pragma once

#include "game/ui/window_context.h"

class TowerModel;

// One of the cafes in which the tower is built.
class TowerUpgradeShortcutCellContext : public Context {
 public:
  Property<std::string> CafeName, Level;
  Property<Picture> TowerSprite;

  explicit TowerUpgradeShortcutCellContext(const TowerModel& tower);
  void GoToCafe();  // and focuses on the tower

 private:
  void TapTower() const;
  const int _cafeIndex;
  const int _seat;
};

// Lists a tower in all cafes, for a recipe that needs more of its levels.
class TowerUpgradeShortCutWindowContext : public WindowContext {
 public:
  Property<std::string> TowerName;
  Property<std::string> EmptyText;  // for a tower that is not built anywhere yet
  Collection<TowerUpgradeShortcutCellContext> Cells;

  static void Open(int towerIndex, int targetTowerIndex);  // on the phone, in place of the app's window
  void SetTower(int towerIndex, int targetTowerIndex);
  void Dispose() override;
};
