#pragma once

#include "game/cafe/towers/tower.h"
#include "game/data/items/skill.h"

class DutchTowerLogic;

// A tower without formulas for price and income.
class MiscTower : public Tower {
 protected:
  void InitializeTower() override { PlayAnimation("Idle", TimelineEnd::Loop); }
  OrbitView View() const override { return {.ZoomBounds{35, 75}, .YawLimit = 5}; }
};

// The cold brew tower fills while the player is away.
class DutchTower : public MiscTower {
 public:
  Event<> OnRewardMax;  // it has become full

  DutchTowerLogic& Logic() const;
  void OnBuildTower() override;

 protected:
  void InitializeTower() override;
  void OnFocused() override;
  void OnFocusModeDequeued() override;

 private:
  void RefreshLiquid();
  void CheckFull();
  void OnSkillChanged(const Skill& skill);
  void ShowRewards();
  bool _isFull = false;
};
