#pragma once

#include "game/foundation/singleton.h"

// Taps on the floor count only while this detects them: not before the start-up is over.
class MobileInputManager : public Singleton<MobileInputManager> {
 public:
  void SetDetectingInput(bool isDetecting) { _isDetectingInput = isDetecting; }
  bool IsDetectingInput() const { return _isDetectingInput; }
  static bool HasTouch(TouchPhase phase);  // in this frame, wherever it is

 private:
  bool _isDetectingInput = false;
};

// On everything on the floor that can be tapped, at or above its touch box.
class RaycastReceiver : public Component {
 public:
  Event<> OnReceived;
  static RaycastReceiver& Of(SceneObject& object);  // made when it is first asked for
};

// Turns touches into taps: one finger that comes down and goes up on the same thing without a drag between.
class CameraRaycaster : public Component {
 public:
  Names DetectingLayer;
  float DragThreshold = 10;                           // square pixels; a finger is never quite still
  static Event<RaycastReceiver*> OnReceiverDetected;  // none for a tap beside everything

  void Frame() override;

 private:
  RaycastReceiver* ReceiverAt(vec2 point) const;
  struct Press {
    vec2 Point;
    Ref<RaycastReceiver> Receiver;
  };
  std::optional<Press> _press;
};
