#pragma once

namespace engine {

// Lets fingers move a camera. Drags move it in x and y within the bounds, so that the ground at height Floor follows
// the finger. Pinching and the wheel change its field of view, or its Size if it is flat. Gestures that began on a
// canvas are ignored.
struct PanZoom : Component {
  bool CanPan = true, CanZoom = true;
  float ZoomIn = 0, ZoomOut = 0;                   // the least and the greatest zoom; both 0: no limits
  float Top = 0, Bottom = 0, Left = 0, Right = 0;  // all 0: no limits
  float Floor = 0;

  float Zoom() const;
  void SetZoom(float zoom);
  vec3 Within(vec3 place) const;  // the bounds

  void Frame() override;
  void Disabled() override;

 private:
  Camera& Eye() const { return *Object().Get<Camera>(); }
  bool FollowFingers();  // false if they have not changed
  void Grab(vec2 screen);
  void Drag(vec2 screen);
  void MoveBy(vec2 way);

  std::vector<int> _fingers;  // the fingers of a gesture that began in the world, not on a canvas
  vec3 _grabbed{0};           // the point of the ground under them
  float _spread = 0;          // between two of them, in pixels
  vec2 _speed{0};
};

}  // namespace engine
