#pragma once

#include "game/ui/windows/mastery/mastery_upgrade_context.h"

// One mastery in the list.
class MasteryCellContext : public Context {
 public:
  const int MasteryIndex;
  Property<std::string> Name;
  Property<std::string> Description, Level;  // not while it is locked
  Property<std::string> RequiredContent;     // what opens it
  Property<Picture> IconSprite;
  Property<float> Progress;  // of the practice for the next level
  Property<bool> IsLocked, IsUnlockable, IsMaxLevel;
  Property<bool> HasNotification;

  explicit MasteryCellContext(int masteryIndex);
  static bool IsReady(int masteryIndex);  // can be unlocked, or reach its next level
  void Refresh();
  void Unlock();
  void OnClick();
};

// The app that lists the masteries, below the upgrade that is running.
class MasteryWindowContext : public MasteryUpgradeContext {
 public:
  Collection<MasteryCellContext> MasteryCells;
  Property<bool> IsUpgradingAny;
  Property<Picture> UpgradingSprite;

  void Initialize() override;
  void Dispose() override;
  void Refresh();
  void SkipTimeOfUpgradeProgressingMastery();

 private:
  void OnFocus() override;
};
