#pragma once

#include "game/data/items/item.h"
#include "game/logic/feature_logic.h"

// Small happenings on the cafe floor.
class InGameEventLogic : public FeatureLogic {
 public:
  bool CanTriggerWorkerMouseLazyEvent(int awakeWorkers);  // one of a tower's crew, of whom so many are awake, dozes off
  Item OnLazyWorkerWakeUp();                              // the player has woken it: the reward
};
