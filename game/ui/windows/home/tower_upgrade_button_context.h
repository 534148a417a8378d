#pragma once

#include "game/ui/windows/home/home_part_context.h"

class Tower;

// The big button of the home screen: it levels up the tower with the cheapest upgrade.
class TowerUpgradeButtonContext : public HomePartContext {
 public:
  Property<std::string> MinimumCostTowerName, MinimumCostTowerLevel, MinimumCostTowerCost, TowerDiscountRemainCount;
  Property<Picture> UpgradeTowerSprite;
  Property<bool> IsTowerUpgradeExist, IsTowerUpgradable, IsTowerUpgradeDiscounted;
  Property<bool> IsTowerUpgradeAwaited;  // a bar replaces the hidden button, and fills up with the coins
  Property<float> MinimumCostTowerSavings;

  void RefreshMinimumCostTower();
  void UpgradeTower();

 protected:
  void Refresh() override { RefreshMinimumCostTower(); }
  void OnAssetChanged(ChangeEventType type, const std::any& details) override;

 private:
  Ref<Tower> _minimumCostTower;
};
