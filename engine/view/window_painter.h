#pragma once

#include <SDL.h>

#include "engine/view/stage.h"

namespace engine {

// Paints the stage into a part of a window.
class WindowPainter {
 public:
  virtual ~WindowPainter() = default;
  // Paints in `size`, then stretches the result to `place`.
  virtual void Paint(Stage& stage, const SDL_Rect& place, ivec2 size) = 0;
};

}  // namespace engine
