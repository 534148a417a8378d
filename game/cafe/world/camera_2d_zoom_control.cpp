/*
 * Turns pinches and wheel steps into a target zoom and lets the camera's zoom approach it by a
 * damped share per tick. Requests pass through SetZoomValue, which clamps them to the hard range
 * and announces the normalized value before the camera has moved. A pinch may go beyond the soft
 * ends and springs back after it; the wheel stops just inside them. Smaller values are closer.
 */
#include "game/cafe/world/camera_2d_zoom_control.h"

namespace {
constexpr float ZoomThreshold = 0.01f;

bool IsPinch(const Touches& touches) { return touches.size() == 2; }
float SpreadOf(const Touches& pinch) { return glm::distance(pinch[0].Position, pinch[1].Position); }
}  // namespace

// Only the target is set here. The camera keeps its own zoom until the ticks bring it to the
// target.
Camera2DZoomControl::Camera2DZoomControl(Camera& camera, float zoomValue, float speed, float damping, SoftBounds bounds)
    : _camera(camera), _bounds(bounds), _targetZoomValue(zoomValue), _zoomSpeed(speed), _damping(damping) {}

void Camera2DZoomControl::Tick() {
  KeepWithinBounds();
  ApplyZoom();
}

void Camera2DZoomControl::SetZoomValue(float value) {
  _targetZoomValue = _bounds.Clamp(value);
  float range = _bounds.Hard.y - _bounds.Hard.x;
  // In a range from 0.5 to 5, a zoom of 3 becomes 2.5 / 4.5, about 0.56. An empty range gives 0
  // instead of a division by zero.
  NormalizedZoomValue = range > 0 ? (_targetZoomValue - _bounds.Hard.x) / range : 0;
  OnZoomValueChanged.Raise(NormalizedZoomValue);
}

void Camera2DZoomControl::Turn(float steps) {
  constexpr float pixelsPerStep = 10, inside = 0.001f;  // beyond the soft ends it would spring back
  // Starts from the target, not from the current zoom, so quick steps add up during a glide. With
  // a speed of 0.03, one step changes the target by 0.3.
  float wanted = _targetZoomValue - steps * pixelsPerStep * _zoomSpeed;
  // The soft range must be at least 0.002 wide, or the lower limit would exceed the upper one.
  SetZoomValue(std::clamp(wanted, _bounds.SoftMin() + inside, _bounds.SoftMax() - inside));
}

void Camera2DZoomControl::EnterInput(const Touches& touches) {
  if (!IsZoomAllowed || !IsPinch(touches)) return;
  _isTrackingInput = true;
  // Without this starting spread, the first move would be measured against an earlier pinch and
  // the zoom would jump.
  _lastSpread = SpreadOf(touches);
}

void Camera2DZoomControl::KeepInput(const Touches& touches) {
  if (!CanProcessInput() || !IsPinch(touches)) return;
  float spread = SpreadOf(touches);
  // The exchange stores the new spread and yields the previous one. Fingers that go from 200 to
  // 210 pixels apart give 10, which at a speed of 0.03 puts the target 0.3 below the zoom that the
  // camera has now.
  UpdateTargetZoomValue(spread - std::exchange(_lastSpread, spread), _zoomSpeed);
}

void Camera2DZoomControl::ExitInput(const Touches& touches) {
  // The lifted finger is still in the list, so a pinch ends as soon as one of its two fingers
  // leaves.
  if (IsPinch(touches)) ResetTrackingInfos();
}

void Camera2DZoomControl::KeepWithinBounds() {
  // Skipped during a pinch, so that the fingers can hold the zoom beyond a soft end.
  if (auto end = _bounds.ReachedEnd(ZoomValue()); end && !IsZooming()) {
    // The zoom may leave the end if its target lies inside the range.
    if (_bounds.ReachedEnd(_targetZoomValue)) _targetZoomValue = *end;
  }
}

void Camera2DZoomControl::ApplyZoom() {
  auto& zoom = ZoomValue();
  if (std::abs(zoom - _targetZoomValue) > ZoomThreshold) zoom = glm::mix(zoom, _targetZoomValue, DampedStep(_damping));
}
