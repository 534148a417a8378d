#pragma once

#include "game/logic/feature_logic.h"

// Brings the camera back from what it was looking at.
class CameraLogic : public FeatureLogic {
 public:
  void ResetCameraFromFocusMode(float duration);
};
