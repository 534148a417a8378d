#pragma once

#include "game/ui/windows/home/home_part_context.h"

// The home screen's button to the roastery. A story may show it before the roastery is unlocked.
class RoasteryButtonContext : public HomePartContext {
 public:
  void MoveToRoastery();  // straight to the packing stall if there is something to do

 private:
  std::optional<Answer<bool>> _move;
};
