#pragma once

namespace engine {

// Lets fingers move a camera. Drags move it in x and y inside the bounds, the ground at height Floor following the
// finger; pinch and wheel change its field of view, or Size when flat.
struct PanZoom : Component {
  bool CanPan = true, CanZoom = true;
  float ZoomIn = 0, ZoomOut = 0, Top = 0, Bottom = 0, Left = 0, Right = 0, Floor = 0;
  float Zoom() const;
  void Frame() override;

 private:
  bool _isDragging = false;
};

}  // namespace engine
