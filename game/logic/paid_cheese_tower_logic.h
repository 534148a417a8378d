/*
 * Gives fixed answers: the level is 0 and there is nothing to collect.
 */
#pragma once

#include "game/logic/feature_logic.h"
#include "game/logic/collectable_content_logic.h"

// The cheese truck.
class PaidCheeseTowerLogic : public CollectableContentLogic {
 public:
  int Level() { return 0; }
  bool IsCollectable() { return false; }
};
