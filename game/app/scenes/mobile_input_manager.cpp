/*
 * Turns raw touches into gestures, and gestures into taps on things on the floor. Each frame
 * MobileInputManager updates its list of fingers and raises one of three events, for a begin, a
 * move or an end. An enabled CameraRaycaster listens to them, remembers what lay under the finger
 * when it came down, and reports it if the finger is lifted from the same thing.
 */
#include "game/app/scenes/mobile_input_manager.h"

#include "engine/canvas/fingers.h"

#include "game/foundation/component_extension.h"

FIELDS(CameraRaycaster, DetectingLayer, RayDistance, DragThreshold, DetectReceiverOnClickedIn)

// ---- gestures

bool MobileInputManager::HasTouch(TouchPhase phase) {
  return std::ranges::any_of(Input::Touches(), [=](auto& touch) { return touch.Phase == phase; });
}

void MobileInputManager::ClearTouches() {
  _fingers.clear();
  CurrentTouchState = TouchState::None;
}
void MobileInputManager::Dispose() {
  ClearTouches();
  SetDetectingInput(false);
}

void MobileInputManager::FollowFingers() {
  auto touches = Input::Touches();
  if (touches.empty()) ClearTouches();
  // A finger that is not in the list gets in only in the frame in which it comes down. So after
  // ClearTouches a finger that is still held cannot start a new gesture.
  for (auto& touch : touches) {
    auto known = std::ranges::find(_fingers, touch.Finger, &Touch::Finger);
    if (known != _fingers.end())
      *known = touch;
    else if (touch.Phase == TouchPhase::Began)
      _fingers.push_back(touch);
  }
}

void MobileInputManager::Frame() {
  if (!_isDetectingInput) return;
  FollowFingers();
  if (_fingers.size() > 2) ClearTouches();
  if (_fingers.empty()) return;
  CurrentTouchState = _fingers.size() == 1 ? TouchState::OneFinger : TouchState::TwoFinger;
  auto isLifted = [](auto& finger) {
    return finger.Phase == TouchPhase::Ended || finger.Phase == TouchPhase::Cancelled;
  };
  auto fingers = _fingers;  // a handler may clear them
  if (std::ranges::any_of(fingers, isLifted)) {
    // This is the finger that came down first, which need not be the one that was lifted. One
    // lifted finger ends the whole gesture.
    OnEndTouch.Raise(std::vector{fingers[0]});
    // A second begin is raised when a second finger comes down, as back() is then the new one.
    ClearTouches();
  } else if (fingers.back().Phase == TouchPhase::Began) {
    OnBeginTouch.Raise(fingers);
  } else {
    OnTouch.Raise(fingers);
  }
}

// ---- taps

RaycastReceiver& RaycastReceiver::Of(SceneObject& object) {
  return ComponentExtension::GetOrAdd<RaycastReceiver>(object);
}

void CameraRaycaster::Enabled() {
  Listen(MobileInputManager::OnBeginTouch, &CameraRaycaster::OnBeginPointer);
  Listen(MobileInputManager::OnTouch, &CameraRaycaster::OnPointer);
  Listen(MobileInputManager::OnEndTouch, &CameraRaycaster::OnEndPointer);
}
void CameraRaycaster::Disabled() {
  EndAll();
  _press.reset();
}

RaycastReceiver* CameraRaycaster::TryDetectRaycastReceiver(vec2 point) const {
  auto ray = Object().Get<Camera>()->ScreenRay(point);
  // The order is the priority: a later group is only tried if the earlier ones hit nothing.
  auto object = TouchBox::Pick(ray, "Seat");               // while a seat is being chosen, no tower is in its way
  if (!object) object = TouchBox::Pick(ray, "Spotlight");  // what is in focus is drawn in front of all else
  if (!object) object = TouchBox::Pick(ray, DetectingLayer);
  // Measured from the camera to the object's position, not to the point that was hit.
  bool isInReach = object && glm::distance(object->Position(), Object().Position()) <= RayDistance;
  return isInReach ? object->GetAbove<RaycastReceiver>() : nullptr;
}

void CameraRaycaster::OnBeginPointer(const std::vector<Touch>& fingers) {
  _press.reset();  // a pinch does not end in a tap
  auto point = fingers[0].Position;
  if (fingers.size() > 1 || Canvas::At(point)) return;
  if (Fingers::IsSecondTap(point)) return;  // it was meant for a window that has closed
  if (DetectReceiverOnClickedIn)
    Report(TryDetectRaycastReceiver(point));
  else
    _press = {point, TryDetectRaycastReceiver(point)};
}

void CameraRaycaster::OnPointer(const std::vector<Touch>& fingers) {
  // Both sides are squares: with a threshold of 10, a move by 3 and 1 pixels gives 9 + 1 = 10 and
  // already counts as a drag.
  if (_press && glm::distance2(fingers[0].Position, _press->Point) >= DragThreshold) _press.reset();
}

void CameraRaycaster::OnEndPointer(const std::vector<Touch>& fingers) {
  // The last move may arrive together with the lift, so the drag is checked once more.
  OnPointer(fingers);
  auto press = std::exchange(_press, {});
  if (!press || fingers[0].Phase != TouchPhase::Ended) return;
  // Two nulls are equal as well, so a tap that hits nothing both times is reported as null.
  if (TryDetectRaycastReceiver(fingers[0].Position) == press->Receiver.Get()) Report(press->Receiver);
}

void CameraRaycaster::Report(Ref<RaycastReceiver> receiver) {
  OnReceiverDetected.Raise(receiver.Get());
  if (receiver) receiver->Receive();
}
