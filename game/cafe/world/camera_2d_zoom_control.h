#pragma once

#include "game/cafe/world/camera_input_control.h"
#include "game/cafe/world/soft_bounds.h"

// Zooms the map with two fingers. The zoom is the size of a flat camera, or the field of view of any other.
class Camera2DZoomControl {
 public:
  bool IsZoomAllowed = true;
  float NormalizedZoomValue = 1;  // 0: as close as possible
  Event<float> OnZoomValueChanged;

  Camera2DZoomControl(Camera& camera, float zoomValue, float speed, float damping, SoftBounds bounds);
  void SetSpeed(float speed) { _zoomSpeed = speed; }
  void SetDamping(float damping) { _damping = damping; }

  void Tick();
  void SetZoomValue(float value);  // glides there
  void Turn(float steps);          // of the wheel

  // The fingers.
  bool IsZooming() const { return _isTrackingInput; }
  bool CanProcessInput() const { return IsZoomAllowed && _isTrackingInput; }
  void EnterInput(const Touches& touches);
  void KeepInput(const Touches& touches);
  void ExitInput(const Touches& touches);
  void ResetTrackingInfos() { _isTrackingInput = false; }
  void UpdateTargetZoomValue(float pixels, float speed) { SetZoomValue(ZoomValue() - pixels * speed); }

 private:
  void KeepWithinBounds();
  void ApplyZoom();
  float& ZoomValue() const { return _camera->IsFlat ? _camera->Size : _camera->FieldOfView; }

  Ref<Camera> _camera;
  SoftBounds _bounds;
  float _targetZoomValue, _zoomSpeed, _damping;
  float _lastSpread = 0;  // between the fingers, in pixels
  bool _isTrackingInput = false;
};
