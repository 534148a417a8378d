#pragma once

#include "game/ui/windows/home/home_part_context.h"

// The home screen's way to the other cafes.
class WorldButtonContext : public HomePartContext {
 public:
  void OpenWorldMap();
};
