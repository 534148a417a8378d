#pragma once

#include "game/cafe/mice/mouse.h"

// A mouse that walks where a test sends it.
class Climber : public Mouse {
 public:
  using Mouse::WalkTo;

 protected:
  Task<> StepState() override { co_return; }
};
