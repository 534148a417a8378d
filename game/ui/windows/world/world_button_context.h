#pragma once

#include "game/ui/windows/home/home_part_context.h"

// The home screen's button to the other cafes.
class WorldButtonContext : public HomePartContext {
 public:
  void OpenWorldMap() { OpenWorldMapWithAction(); }
  // If there is no cafe below the map, as in the roastery, the list of cafes opens instead.
  void OpenWorldMapWithAction(Action onComplete = {});
  void ShowCafe(int cafeIndex);  // on the map, with its card

 private:
  void OnFocus() override;
};
