#pragma once

#include "game/ui/windows/home/home_part_context.h"

// Stands on the home screen while the cold brew tower has something for who comes back.
class OfflineRewardButtonContext : public HomePartContext {
 public:
  Property<bool> IsOfflineRewardGrantable;

  void Initialize() override;
  void OpenOfflineReward();  // as a tap on the tower

 protected:
  void Refresh() override;
};
