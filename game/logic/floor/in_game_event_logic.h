#pragma once

#include "game/logic/feature_logic.h"

class IngredientTower;
class WorkerMouse;

// Small happenings on the cafe floor.
class InGameEventLogic : public FeatureLogic {
 public:
  bool CanTriggerWorkerMouseLazyEvent(const IngredientTower& tower);  // a worker of this tower may doze off
  void OnLazyWorkerWakeUp(WorkerMouse& worker);                       // the player has woken it: a reward
};
