#pragma once

#include "game/data/items/item.h"
#include "game/ui/windows/mastery/mastery_upgrade_context.h"

// One mastery: what its next level brings and costs. The player starts, speeds up or stops its upgrade here.
class MasteryInfoWindowContext : public MasteryUpgradeContext {
 public:
  Property<std::string> Name, Level, BeforeDescription, AfterDescription;
  Property<Picture> IconSprite;
  Property<std::string> Condition, ConditionCount;
  Property<float> ConditionSliderValue;
  Property<std::string> UpgradeCost, UpgradeDuration, UpgradingTitle;
  Property<bool> IsUpgradable, IsUpgrading, IsMaxLevel;

  static void Open(int masteryIndex);
  void SetMasteryInfo(int masteryIndex);
  void Refresh();

  void Upgrade();
  void StopUpgrade();
  void SkipTime();
  void OnClickClose() { OnBack(); }

 private:
  void OnFocus() override;
  void RefreshCondition(const DataTable::Mastery& level);
  int _masteryIndex = 0;  // none yet
};
