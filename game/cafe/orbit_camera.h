#pragma once

#include "game/cafe/camera_gestures.h"

// Orbits the main camera around one object: drags turn it, pinch and wheel change the distance, all within limits. The
// camera follows smoothly. Angles are degrees, from -180 to 180.
class OrbitCamera : public Component {
 public:
  Ref<SceneObject> Target;

  void Reset(SceneObject& target, vec2 zoomBounds, float yawLimit, float pitchLimit);  // starts where the camera is
  float Yaw() const { return _yaw; }
  float Pitch() const { return _pitch; }
  float Distance() const { return _distance; }

  // ---- within the limits
  void Move(float yawDelta, float pitchDelta);
  void ClampDistance();
  void LockRotate(bool isLocked) { _isRotateLocked = isLocked; }  // for fingers, until the next reset

  // ---- without limits
  void Move(quat rotation);
  void MoveTo(float yaw, float pitch, float distance, float duration, const Action& onComplete = {});

  void Created() override;
  void Frame() override;

 private:
  void FollowFingers();

  float _distance = 35, _yaw = 0, _pitch = 0;
  float _originYaw = 0, _originPitch = 0;  // the limits are relative to these
  float _yawLimit = 45, _pitchLimit = 45;
  vec2 _zoomBounds{25, 35};
  bool _isRotateLocked = false;
  CameraGestures _gestures;
  Tween _move;
};
