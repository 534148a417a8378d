#pragma once

#include "game/foundation/singleton.h"

ENUM(TouchState, None, OneFinger, TwoFinger)

// Makes gestures of one or two fingers out of touches, while it detects them: not before the start-up is over. A third
// finger ends a gesture without a word; fingers that stay down after its end count no more.
class MobileInputManager : public Singleton<MobileInputManager> {
 public:
  // With the fingers of the gesture; its end tells only the first one.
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

// On everything on the floor that can be tapped, at or above its touch box.
class RaycastReceiver : public Component {
 public:
  Event<> OnReceived;
  static RaycastReceiver& Of(SceneObject& object);  // made when it is first asked for
  void Receive() { OnReceived.Raise(); }
};

// Turns gestures into taps: one finger that comes down and goes up on the same thing without a drag between.
class CameraRaycaster : public Component {
 public:
  Names DetectingLayer;
  float RayDistance = 100;
  float DragThreshold = 10;                                  // square pixels; a finger is never quite still
  bool DetectReceiverOnClickedIn = false;                    // coming down is enough
  static inline Event<RaycastReceiver*> OnReceiverDetected;  // none for a tap beside everything

  RaycastReceiver* TryDetectRaycastReceiver(vec2 point) const;  // or none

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
