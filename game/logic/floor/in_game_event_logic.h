#pragma once

#include "game/data/items/item.h"
#include "game/logic/feature_logic.h"

// Small events on the cafe floor.
class InGameEventLogic : public FeatureLogic {
 public:
  bool CanTriggerWorkerMouseLazyEvent(int awakeWorkers);  // whether a mouse of a crew dozes off now
  Item OnLazyWorkerWakeUp();                              // the player has woken it; returns the reward
};
