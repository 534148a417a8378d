#pragma once

#include "game/logic/feature_logic.h"

// The photo feed.
class PhotoAppLogic : public FeatureLogic {
 public:
};
