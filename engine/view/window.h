#pragma once

#include "engine/view/memory_target.h"
#include "engine/view/stage.h"
#include "engine/view/window_target.h"

namespace engine {

// Shows the screen in the largest place of its shape that the window has.
class Window : Listener {
 public:
  Window(const std::string& title, ivec2 size);
  ~Window();
  void Resize(int width, int height);
  void Paint();                         // nothing while it is minimised
  vec2 ScreenSize() const;              // in pixels
  vec2 ToScreen(vec2 fractions) const;  // from fractions of the window, from the top

 private:
  SDL_Rect Place() const;
  void FitPicture(ivec2 size);
  void Clear();
  void PaintOnCard(ivec2 size);
  void PaintInMemory(ivec2 size);

  vec2 _shape;
  bool _isMinimised = false;
  SDL_Window* _window = nullptr;
  SDL_Renderer* _renderer = nullptr;
  std::optional<WindowTarget> _card;
  MemoryTarget _memory;             // without a graphics card
  SDL_Texture* _picture = nullptr;  // what was painted there, or less finely than the window shows it
  ivec2 _pictureSize{0};
  Stage _stage;
};

}  // namespace engine
