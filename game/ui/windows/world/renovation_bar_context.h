#pragma once

#include "game/ui/windows/home/home_part_context.h"

// Replaces the main quest: shows the renovation that is due here or, once no cafe has a quest left, the nearest one.
class RenovationBarContext : public HomePartContext {
 public:
  Property<bool> IsShown;
  Property<std::string> Title, Levels;
  Property<float> Progress;

  void Initialize() override;
  void ShowCafe();  // on the map, from where it is renovated

 private:
  void Refresh() override;
  void OnAssetChanged(ChangeEventType type, const std::any& details) override;

  int _cafe = 0;
};
