#pragma once

using Touches = std::vector<Touch>;

// Follows the one or two fingers that came down on the map, not on a window.
class CameraInputControl {
 public:
  Event<Touches> OnBeginTouch, OnTouch, OnEndTouch;  // the fingers in the order in which they came

  bool IsDetectingInput() const { return _isDetectingInput; }
  void SetInputDetecting(bool isDetecting) { _isDetectingInput = isDetecting; }
  void Tick();
  void ClearTouches() { _tracked.clear(); }

 private:
  void Track(const Touch& touch);
  bool _isDetectingInput = true;
  Touches _tracked;
};
