/*
 * Turns one-finger drags into a camera target and closes a damped share of the gap to it on each
 * tick. Input methods only move the target; the tick first corrects it against the bounds, then
 * moves the camera. A drag may take the target as far as the hard ends. Once no finger is tracked,
 * a camera at or past a soft end is sent back to that end.
 */
#include "game/cafe/world/camera_2d_pan_control.h"

namespace {
constexpr float MoveThreshold = 0.01f;  // anything closer counts as arrived
}

Camera2DPanControl::Camera2DPanControl(Camera& camera, vec3 position, float speed, float damping, SoftBounds x,
                                       SoftBounds y)
    : _camera(camera), _bounds{x, y}, _speed(speed), _damping(damping), _fixedZPos(position.z) {
  // Target and camera start at the same place, so the first tick has nothing to glide. PlaceAt
  // needs the fixed depth, which the initializer list has set by now.
  SetPosition(position);
}

void Camera2DPanControl::Tick() {
  if (IsPanAllowed) Pan();
}

void Camera2DPanControl::Pan() {
  KeepWithinBounds();
  MoveToTargetPosition();
}

void Camera2DPanControl::EnterInput(const Touches& touches) {
  // A second finger neither starts nor ends tracking. A drag that turned into a pinch can
  // therefore go on with the finger that stays down.
  if (IsPanAllowed && touches.size() == 1) _isTrackingInput = true;
}

void Camera2DPanControl::KeepInput(const Touches& touches) {
  if (CanProcessInput() && touches.size() == 1) PanCamera(touches[0].Delta);
}

void Camera2DPanControl::ExitInput(const Touches& touches) {
  if (touches.size() == 1) ResetTrackingInfos();
}

// The drag counts as a share of the screen, so its reach doesn't depend on the resolution. With a
// speed of 7.5, a drag across a tenth of the width moves the target by 0.75. The minus sends the
// camera against the finger, so the map follows the finger.
void Camera2DPanControl::PanCamera(vec2 screenDelta) { _target -= screenDelta / Screen::Size() * _speed; }

void Camera2DPanControl::SetPosition(vec3 position) {
  _target = vec2(position);
  PlaceAt(_target);
}

void Camera2DPanControl::SetTargetPosition(vec3 position) {
  // Has to come first: KeepWithinBounds would otherwise overwrite the new target while the camera
  // is at a soft end.
  EnsureCameraInsideBounds();
  _target = vec2(position);
}

float Camera2DPanControl::CalculateEstimatedMoveTimeSec(vec3 destination) const {
  constexpr float shortest = 0.01f;
  // The distance is measured from where the camera is now, so a new target should be set before
  // asking, as that can shift the camera.
  float distance = glm::distance(Place(), vec2(destination)), step = DampedStep(_damping);
  if (distance <= MoveThreshold || step <= 0 || step >= 1) return shortest;
  // Each frame leaves 1 - step of the distance, so this solves distance * (1 - step)^frames =
  // MoveThreshold. For a distance of 1, a damping of 8.5 and frames of 1/60 s, the step is about
  // 0.142, which gives 30 frames or 0.5 s. The guard above keeps out a step of 0, which would
  // divide by zero.
  float frames = std::trunc(std::log10(MoveThreshold / distance) / std::log10(1 - step));
  return std::max(frames * Clock::RealDelta(), shortest);
}

void Camera2DPanControl::KeepWithinBounds() {
  for (int axis : {0, 1}) {
    auto end = _bounds[axis].ReachedEnd(Place()[axis]);
    // With hard ends at -5 and 5 and a padding of 2, a camera released at 3.4 gets the target 3
    // and glides back.
    if (end && !_isTrackingInput) _target[axis] = *end;
    _target[axis] = _bounds[axis].Clamp(_target[axis]);
  }
}

void Camera2DPanControl::MoveToTargetPosition() {
  // Within the threshold the camera rests where it is and doesn't snap to the target.
  if (glm::distance(Place(), _target) > MoveThreshold) PlaceAt(glm::mix(Place(), _target, DampedStep(_damping)));
}

// A camera at a soft end would stay there, no matter what its target is.
void Camera2DPanControl::EnsureCameraInsideBounds() {
  constexpr float inside = 0.001f;
  auto place = Place();
  // With the same bounds of -5 to 5 and a padding of 2, a place of 4.2 becomes 2.999, just short
  // of the soft end at 3. The move happens at once, without a glide.
  for (int axis : {0, 1})
    place[axis] = glm::clamp(place[axis], _bounds[axis].SoftMin() + inside, _bounds[axis].SoftMax() - inside);
  PlaceAt(place);
}
