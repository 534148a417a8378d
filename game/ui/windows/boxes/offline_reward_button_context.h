#pragma once

#include "game/ui/windows/home/home_part_context.h"

// Shown on the home screen while the cold brew tower has a reward for a returning player.
class OfflineRewardButtonContext : public HomePartContext {
 public:
  Property<bool> IsOfflineRewardGrantable;

  void Initialize() override;
  void OpenOfflineReward();  // same as a tap on the tower

 protected:
  void Refresh() override;
};
