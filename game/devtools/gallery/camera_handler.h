#pragma once

#include "game/cafe/camera_gestures.h"
#include "game/foundation/singleton.h"

ENUM(CameraDrag, Pan, Rotate)

// A free camera that does not depend on the game, for the gallery: one finger pans it or turns it around the scene, two
// fingers and the wheel change its field of view.
class CameraHandler : public Singleton<CameraHandler> {
 public:
  CameraDrag TouchState = CameraDrag::Pan;
  vec2 BoundsX{-100, 100}, BoundsY{-100, 100};
  vec2 ZoomBounds{0, 100};    // degrees
  Event<vec3> OnZoomChanged;  // a scale: 1 at the narrowest view, a half at the widest

  bool IsCameraHandled() const { return _isCameraHandled; }  // the last gesture was more than a tap
  void ResetCameraHandled() { _isCameraHandled = false; }

  void Frame() override;

 private:
  void Pan(vec2 way);  // in screens
  void Rotate(float way);
  void Zoom(float degrees);

  CameraGestures _gestures;
  double _firstPanTime = 0;
  bool _isCameraHandled = false;
};
