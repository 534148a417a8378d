#pragma once

// The player's gestures for a camera in one frame.
struct CameraGesture {
  bool HasBegun = false;  // a finger has just touched the screen
  vec2 Drag{0};           // of a single finger, in pixels
  float Pinch = 0;        // pixels by which two fingers have spread
  float Wheel = 0;        // steps; positive is forward
};

// Follows the fingers from frame to frame. Gestures that begin on a window are ignored, unless the element there has
// the tag "CanCameraHandledUI".
class CameraGestures {
 public:
  CameraGesture Read();  // call it once a frame

 private:
  std::optional<float> _spread;  // between two fingers
  bool _hasBegunOnWindow = false;
};
