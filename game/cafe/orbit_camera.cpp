/*
 * Moves a camera around its target in two stages. Fingers, Move and MoveTo change only the wanted
 * yaw, pitch and distance, and Frame then eases the real position and rotation toward them.
 * Created records the angles that the limits are centred on, while Reset sets the target and the
 * limits. Without a target Frame does nothing.
 */
#include "game/cafe/orbit_camera.h"

#include "game/ui/ui_navigation.h"

FIELDS(OrbitCamera)

namespace {
// Brings an angle into -180 to 180, so 350 becomes -10.
float Signed(float degrees) { return std::remainder(degrees, 360.f); }

// A model with a tall window has a child "PictureMiddle", so that it appears above that window.
vec3 MiddleOfPicture(SceneObject& target) {
  auto own = target.Find("PictureMiddle");
  return own ? own->Position() : target.Position() + vec3(0, 1, 0);
}
}  // namespace

void OrbitCamera::Created() {
  Move(Object().Rotation());
  _originYaw = _yaw;
  _originPitch = _pitch;
}

void OrbitCamera::Reset(SceneObject& target, vec2 zoomBounds, float yawLimit, float pitchLimit) {
  Target = &target;
  // Angles and distance are taken from where the camera stands, so a new target does not start
  // with a jump.
  Move(Object().Rotation());
  _distance = glm::distance(Object().Position(), target.Position());
  _yawLimit = yawLimit;
  _pitchLimit = pitchLimit;
  _zoomBounds = zoomBounds;
  _isRotateLocked = false;
}

// It never looks up from below the floor.
void OrbitCamera::Move(float yawDelta, float pitchDelta) {
  _yaw = std::clamp(_yaw + yawDelta, _originYaw - _yawLimit, _originYaw + _yawLimit);
  // With an origin of 30 and a limit of 45 the range would be -15 to 75, and the outer max makes
  // it 0 to 75.
  _pitch = std::max(0.f, std::clamp(_pitch + pitchDelta, _originPitch - _pitchLimit, _originPitch + _pitchLimit));
}
void OrbitCamera::ClampDistance() { _distance = std::clamp(_distance, _zoomBounds.x, _zoomBounds.y); }

void OrbitCamera::Move(quat rotation) {
  auto degrees = ToDegrees(rotation);
  _yaw = Signed(degrees.y);
  _pitch = Signed(degrees.x);
}

void OrbitCamera::MoveTo(float yaw, float pitch, float distance, float duration, const Action& onComplete) {
  // From yaw 170 to -170 the difference -340 becomes 20, so the tween runs to 190, which is stored
  // as -170.
  vec3 from(_yaw, _pitch, _distance), to(_yaw + Signed(yaw - _yaw), pitch, distance);  // the short way round
  // Two tweens at once would both write the same three values.
  _move.Stop();
  _move = Animate(from, to, duration, [this](vec3 now) {
    _yaw = Signed(now.x);
    _pitch = now.y;
    _distance = now.z;
  });
  if (onComplete) _move.OnEnd(onComplete);
}

void OrbitCamera::FollowFingers() {
  constexpr float degreesPerScreen = 360, zoomPerPixel = 0.1f, zoomPerWheel = 3;
  auto gesture = _gestures.Read();
  // Both axes are divided by the height, so a drag as long as the screen is high is a full turn at
  // any resolution.
  auto turn = gesture.Drag * degreesPerScreen / Screen::Size().y;
  if (turn != vec2(0) && !_isRotateLocked) Move(turn.x, -turn.y);
  float farther = gesture.Wheel * zoomPerWheel - gesture.Pinch * zoomPerPixel;
  if (farther == 0) return;
  _distance += farther;
  ClampDistance();
}

void OrbitCamera::Frame() {
  constexpr float damping = 2;
  if (!Target) return;
  if (!UINavigation::ContainsWindow(WindowName::Brewing)) FollowFingers();
  auto rotation = FromDegrees({_pitch, _yaw, 0});
  auto position = MiddleOfPicture(*Target) + rotation * vec3(0, 0, -_distance);
  // At 60 frames per second this is about 0.03 of the way per frame. The clamp keeps a very long
  // frame from overshooting.
  float share = std::clamp(Clock::Delta() * damping, 0.f, 1.f);
  Object().SetRotation(glm::slerp(Object().Rotation(), rotation, share));
  Object().SetPosition(glm::mix(Object().Position(), position, share));
  auto& focus = Object().Get<Camera>()->Focus;  // everything farther away is paler
  if (focus > 0) focus = _distance;
}
