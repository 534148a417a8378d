#pragma once

#include "game/foundation/singleton.h"

// How windows and the things on the floor control the camera.
class CameraLogic : public Singleton<CameraLogic> {
 public:
  // What the player's fingers may do.
  void AllowPan(bool isAllowed);
  void AllowZoom(bool isAllowed);
  void AllowOrbit(bool isAllowed);

  void ResetCameraFromFocusMode(float duration);  // back to where the player was
  bool IsCameraMoving() const;
};
