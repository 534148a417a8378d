#pragma once

#include "game/logic/feature_logic.h"

// Small happenings on the cafe floor.
class InGameEventLogic : public FeatureLogic {
 public:
};
