#pragma once

#include "engine/view/world_painter.h"

namespace engine {

// Paints what the cameras and canvases show, by rising Order; of the same one, cameras first.
class Stage {
 public:
  static constexpr PaintColour Night{44, 39, 68, 255};  // where nothing is
  void Paint(PaintTarget& target);
  void Paint(const Camera& camera, PaintTarget& target);  // it alone; one that sees all brings the background

 private:
  std::map<const Camera*, WorldPainter> _worlds;
};

}  // namespace engine
