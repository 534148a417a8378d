#pragma once

// What fingers and the wheel ask of a camera in one frame.
struct CameraGesture {
  bool HasBegun = false;  // a finger has come down
  vec2 Drag{0};           // of a single finger, in pixels
  float Pinch = 0;        // pixels by which two fingers have spread
  float Wheel = 0;        // steps, forward above 0
};

// Follows the fingers from frame to frame. What begins on a window is not for the camera, unless that element has the
// tag "CanCameraHandledUI".
class CameraGestures {
 public:
  CameraGesture Read();  // once in a frame

 private:
  std::optional<float> _spread;  // between two fingers
  bool _hasBegunOnWindow = false;
};
