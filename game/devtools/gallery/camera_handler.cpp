/*
 * Turns the gestures read in each frame into movements of the camera on the same object. Zooming
 * is independent of dragging, and TouchState decides whether a drag pans or rotates. Each new
 * gesture clears the handled mark, which a zoom or a longer pan then sets.
 */
#include "game/devtools/gallery/camera_handler.h"

FIELDS(CameraHandler, IsPersistent, TouchState, BoundsX, BoundsY, ZoomBounds)

void CameraHandler::Frame() {
  constexpr float zoomPerPixel = 0.1f, zoomPerWheel = 3;
  auto gesture = _gestures.Read();
  if (gesture.HasBegun) {
    ResetCameraHandled();
    _firstPanTime = Clock::RealTime();
  }
  if (float narrower = gesture.Pinch * zoomPerPixel + gesture.Wheel * zoomPerWheel; narrower != 0) Zoom(-narrower);
  if (gesture.Drag == vec2(0)) return;
  auto way = -gesture.Drag / Screen::Size();
  if (TouchState == CameraDrag::Pan)
    Pan(way);
  else
    Rotate(way.x);
}

void CameraHandler::Pan(vec2 way) {
  constexpr float speed = 1.5f;  // metres for each screen and degree of view
  constexpr double longestTap = 0.15;
  auto heading = FromDegrees({0, ToDegrees(Object().Rotation()).y, 0});
  // At 60 degrees of view, a drag over a tenth of the screen moves the camera by 0.1 * 60 * 1.5 =
  // 9 metres.
  auto place = Object().Position() + heading * vec3(way * Object().Get<Camera>()->FieldOfView * speed, 0);
  Object().SetPosition({std::clamp(place.x, BoundsX.x, BoundsX.y), std::clamp(place.y, BoundsY.x, BoundsY.y), place.z});
  if (Clock::RealTime() - _firstPanTime > longestTap) _isCameraHandled = true;
}

void CameraHandler::Rotate(float way) {
  constexpr float degreesPerScreen = -100;
  const vec3 pivot(0, 0, 15);
  auto turn = FromDegrees({0, way * degreesPerScreen, 0});
  // Position and rotation get the same turn, so the pivot stays at the same place in the picture.
  Object().SetPosition(pivot + turn * (Object().Position() - pivot));
  Object().SetRotation(turn * Object().Rotation());
}

void CameraHandler::Zoom(float degrees) {
  _isCameraHandled = true;
  auto& view = Object().Get<Camera>()->FieldOfView;
  view = std::clamp(view + degrees, ZoomBounds.x, ZoomBounds.y);
  // With bounds of 0 and 100, a view of 50 gives the scale 0.75. Equal bounds would divide by
  // zero, hence the fixed 1.
  float range = ZoomBounds.y - ZoomBounds.x;
  OnZoomChanged.Raise(vec3(range > 0 ? std::lerp(1.f, 0.5f, (view - ZoomBounds.x) / range) : 1.f));
}
