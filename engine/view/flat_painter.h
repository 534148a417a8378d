#pragma once

#include "engine/view/painter.h"

namespace engine {

// Paints flat things: single pictures and texts, and canvases in the order of their tree.
class FlatPainter {
 public:
  FlatPainter(PaintTarget& target, const PaintMood& mood = {}) : _target(target), _mood(mood) {}

  void PaintCanvas(Canvas& canvas, const glm::mat4& toTarget);
  void Paint(Visual& visual, const Rect& area, const glm::mat4& toTarget);

 private:
  PaintTarget& _target;
  PaintMood _mood;
};

}  // namespace engine
