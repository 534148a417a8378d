#pragma once

#include "engine/view/kept_picture.h"
#include "engine/view/window_painter.h"

namespace engine {

// Paints without a graphics card, and passes only changed parts to the window.
class ProcessorPainter : public WindowPainter {
 public:
  explicit ProcessorPainter(SDL_Window* window);
  ~ProcessorPainter() override;
  bool IsOpen() const { return SDL_GetWindowSurface(_window); }  // whether the window can show it
  void Paint(Stage& stage, const SDL_Rect& place, ivec2 size) override;

 private:
  struct FreeSurface {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
  };
  struct Layout {
    ivec2 Window{0}, Place{0}, PlaceSize{0}, Size{0};
    bool operator==(const Layout&) const = default;
  };
  static int SDLCALL TakeEvent(void* self, SDL_Event* event);
  static bool IsAlike(const SDL_Surface& window, const Layout& layout);
  std::vector<SDL_Rect> Show(const std::vector<Rect>& changes, SDL_Surface& window, const SDL_Rect& place);

  SDL_Window* _window;
  KeptPicture _picture{Stage::Night};
  std::unique_ptr<SDL_Surface, FreeSurface> _rows;  // in the window's format, unless it takes the picture directly
  Layout _layout;                                   // of the last picture
  bool _isLost = true;                              // the window no longer shows the last frame
};

}  // namespace engine
