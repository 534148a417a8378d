#pragma once

#include <SDL.h>

#include "engine/view/stage.h"

namespace engine {

// Paints the stage into a place of a window.
class WindowPainter {
 public:
  virtual ~WindowPainter() = default;
  virtual void Paint(Stage& stage, const SDL_Rect& place, ivec2 size) = 0;  // in that size, stretched to the place
};

}  // namespace engine
