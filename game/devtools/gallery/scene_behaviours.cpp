/*
 * Turns objects by the main camera late in each frame, or floats them with an endless tween.
 */
#include "game/devtools/gallery/scene_behaviours.h"

FIELDS(AlwaysFaceCamera)
FIELDS(RotationTowardSetter, Position)
FIELDS(MoveRectTransformLocalPositionSetter, Position, MoveDistance, Duration)

void AlwaysFaceCamera::LateFrame() {
  if (auto camera = Camera::Main()) Object().SetRotation(camera->Object().Rotation());
}

void RotationTowardSetter::LateFrame() {
  auto camera = Camera::Main();
  if (!camera) return;
  auto way = camera->WorldToScreen(Position) - Object().Position();
  // An unturned element points up, so a way of (0, 1) must give 0 degrees; (1, 0) gives -90.
  Object().SetRotation(FromDegrees({0, 0, glm::degrees(std::atan2(-way.x, way.y))}));
}

void MoveRectTransformLocalPositionSetter::Changed() {
  constexpr int endless = -1;
  // Enabled comes here too, and an older tween would go on writing LocalPosition beside the new
  // one.
  StopTweens();
  Object().LocalPosition = Position;
  Animate(Position, Position + vec3(0, MoveDistance, 0), Duration, [this](vec3 now) { Object().LocalPosition = now; })
      .Curve(Ease::InOutSine)
      .Repeat(endless, true);
}
