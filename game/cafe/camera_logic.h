#pragma once

#include "game/foundation/singleton.h"

// What windows and the things on the floor ask of the camera.
class CameraLogic : public Singleton<CameraLogic> {
 public:
  // What fingers may do.
  void AllowPan(bool isAllowed);
  void AllowZoom(bool isAllowed);
  void AllowOrbit(bool isAllowed);

  void ResetCameraFromFocusMode(float duration);  // back to where the player was
  bool IsCameraMoving() const;
};
