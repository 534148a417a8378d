#pragma once

#include "engine/view/world_painter.h"

namespace engine {

// Paints what the cameras and canvases show, in ascending Order. If the Order is the same, cameras come first.
class Stage {
 public:
  static constexpr PaintColour Night{44, 39, 68, 255};  // where there is nothing
  void Paint(PaintTarget& target);
  // Paints only this camera. One that sees everything also paints the background.
  void Paint(const Camera& camera, PaintTarget& target);

 private:
  std::map<const Camera*, WorldPainter> _worlds;
};

}  // namespace engine
