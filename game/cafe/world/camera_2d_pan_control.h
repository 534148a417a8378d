#pragma once

#include "game/cafe/world/camera_input_control.h"
#include "game/cafe/world/soft_bounds.h"

// Pans the map's camera with one finger. The camera glides towards a target, at a constant depth.
class Camera2DPanControl {
 public:
  bool IsPanAllowed = true;

  Camera2DPanControl(Camera& camera, vec3 position, float speed, float damping, SoftBounds x, SoftBounds y);
  void SetSpeed(float speed) { _speed = speed; }
  void SetDamping(float damping) { _damping = damping; }

  // Each frame.
  void Tick();
  void Pan();  // even while fingers may not

  // The finger.
  bool CanProcessInput() const { return IsPanAllowed && _isTrackingInput; }
  void EnterInput(const Touches& touches);
  void KeepInput(const Touches& touches);
  void ExitInput(const Touches& touches);
  void ResetTrackingInfos() { _isTrackingInput = false; }
  void PanCamera(vec2 screenDelta);

  // Going somewhere.
  void SetPosition(vec3 position);  // at once
  void SetTargetPosition(vec3 position);
  float CalculateEstimatedMoveTimeSec(vec3 destination) const;

 private:
  void KeepWithinBounds();
  void MoveToTargetPosition();
  void EnsureCameraInsideBounds();
  vec2 Place() const { return vec2(_camera->Object().Position()); }
  void PlaceAt(vec2 place) { _camera->Object().SetPosition({place, _fixedZPos}); }

  Ref<Camera> _camera;
  std::array<SoftBounds, 2> _bounds;  // of x and y
  vec2 _target{0};
  float _speed, _damping, _fixedZPos;
  bool _isTrackingInput = false;
};
