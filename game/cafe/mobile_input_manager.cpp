/*
 * Recognises a tap by comparing what lies under the finger when it comes down and when it lifts,
 * then raises the shared event before the receiver's own. A second finger, a drag or a start on a
 * canvas discards the press.
 */
#include "game/cafe/mobile_input_manager.h"

FIELDS(CameraRaycaster, DetectingLayer, DragThreshold)

Event<RaycastReceiver*> CameraRaycaster::OnReceiverDetected;

bool MobileInputManager::HasTouch(TouchPhase phase) {
  return std::ranges::any_of(Input::Touches(), [=](auto& touch) { return touch.Phase == phase; });
}

RaycastReceiver& RaycastReceiver::Of(SceneObject& object) {
  auto receiver = object.Get<RaycastReceiver>();
  return receiver ? *receiver : object.Add<RaycastReceiver>();
}

RaycastReceiver* CameraRaycaster::ReceiverAt(vec2 point) const {
  auto object = TouchBox::Pick(Object().Get<Camera>()->ScreenRay(point), DetectingLayer);
  return object ? object->GetAbove<RaycastReceiver>() : nullptr;
}

void CameraRaycaster::Frame() {
  auto touches = Input::Touches();
  if (!MobileInputManager::Instance()->IsDetectingInput() || touches.size() != 1) {
    _press.reset();
    return;
  }
  auto& touch = touches[0];
  if (touch.Phase == TouchPhase::Began) {
    _press.reset();
    if (!Canvas::At(touch.Position)) _press = {touch.Position, ReceiverAt(touch.Position)};
  }
  // Both sides are squares: at the default of 10, a move of 3 across and 1 down gives 9 + 1 and
  // already cancels the tap.
  if (_press && glm::distance2(touch.Position, _press->Point) >= DragThreshold) _press.reset();
  if (!_press || touch.Phase != TouchPhase::Ended) return;
  auto press = *std::exchange(_press, {});
  auto receiver = ReceiverAt(touch.Position);
  // Null equals null, so a tap beside everything passes too.
  if (receiver != press.Receiver.Get()) return;
  OnReceiverDetected.Raise(receiver);
  if (receiver) receiver->OnReceived.Raise();
}
