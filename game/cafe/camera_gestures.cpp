/*
 * Turns the frame's touches and wheel steps into a drag, a pinch or a zoom step, remembering
 * between frames only the fingers' spread and whether the first finger came down on a window.
 */
#include "game/cafe/camera_gestures.h"

namespace {
bool IsOnWindow(vec2 point) {
  auto element = Canvas::At(point);
  return element && element->Tag != "CanCameraHandledUI";
}
}  // namespace

CameraGesture CameraGestures::Read() {
  CameraGesture gesture;
  if (Input::Wheel() != 0 && !IsOnWindow(Input::Pointer())) gesture.Wheel = Input::Wheel();
  auto touches = Input::Touches();
  for (auto& touch : touches) {
    if (touch.Phase != TouchPhase::Began) continue;
    gesture.HasBegun = true;
    if (touch.IsFirst) _hasBegunOnWindow = IsOnWindow(touch.Position);
  }
  auto before = std::exchange(_spread, {});
  if (_hasBegunOnWindow) return gesture;
  if (touches.size() == 1 && touches[0].Phase == TouchPhase::Moved) gesture.Drag = touches[0].Delta;
  if (touches.size() == 2) _spread = glm::distance(touches[0].Position, touches[1].Position);
  // Needs two fingers in two successive frames: spreads of 200 and then 212 give 12.
  if (_spread && before && !gesture.HasBegun) gesture.Pinch = *_spread - *before;
  return gesture;
}
