#pragma once

#include "game/logic/feature_logic.h"

// Says what the player may do with the camera of the cafe floor.
class CameraLogic : public FeatureLogic {
 public:
  void AllowPan(bool isAllowed) {}
  void AllowZoom(bool isAllowed) {}
  void AllowOrbit(bool isAllowed) {}
  void ResetCameraFromFocusMode(float duration) {}
};
