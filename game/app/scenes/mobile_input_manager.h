#pragma once

#include "game/foundation/singleton.h"

ENUM(TouchState, None, OneFinger, TwoFinger)

// Turns touches into gestures of one or two fingers, from the end of the start-up on. A third finger ends a gesture
// without an event. Fingers that stay down after its end are ignored.
class MobileInputManager : public Singleton<MobileInputManager> {
 public:
  // With the fingers of the gesture; OnEndTouch passes only the first one.
  static inline Event<std::vector<Touch>> OnBeginTouch, OnTouch, OnEndTouch;
  TouchState CurrentTouchState = TouchState::None;

  void SetDetectingInput(bool isDetecting) { _isDetectingInput = isDetecting; }
  bool IsDetectingInput() const { return _isDetectingInput; }
  void ClearTouches();
  void Dispose();
  static bool HasTouch(TouchPhase phase);  // in this frame, wherever it is

  void Frame() override;

 private:
  void FollowFingers();

  std::vector<Touch> _fingers;  // in the order in which they came down
  bool _isDetectingInput = false;
};

// On everything on the floor that can be tapped: on the object with the touch box, or above it.
class RaycastReceiver : public Component {
 public:
  Event<> OnReceived;
  static RaycastReceiver& Of(SceneObject& object);  // adds one if it is missing
  void Receive() { OnReceived.Raise(); }
};

// Turns gestures into taps: one finger that goes down and up on the same thing, without a drag in between.
class CameraRaycaster : public Component {
 public:
  Names DetectingLayer;
  float RayDistance = 100;
  float DragThreshold = 10;                                  // square pixels; a finger is never quite still
  bool DetectReceiverOnClickedIn = false;                    // a touch counts as soon as the finger goes down
  static inline Event<RaycastReceiver*> OnReceiverDetected;  // null if the tap hit nothing

  RaycastReceiver* TryDetectRaycastReceiver(vec2 point) const;  // or null

  void Enabled() override;
  void Disabled() override;

 private:
  void OnBeginPointer(const std::vector<Touch>& fingers);
  void OnPointer(const std::vector<Touch>& fingers);
  void OnEndPointer(const std::vector<Touch>& fingers);
  static void Report(Ref<RaycastReceiver> receiver);

  struct Press {
    vec2 Point;
    Ref<RaycastReceiver> Receiver;
  };
  std::optional<Press> _press;
};
