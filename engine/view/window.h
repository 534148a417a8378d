#pragma once

#include "engine/view/window_painter.h"

namespace engine {

// Best: the graphics card, unless the processor only emulates one.
ENUM(PaintsWith, Best, Card, Processor)

// Shows the screen as large as fits into the window, with its proportions.
class Window : Listener {
 public:
  static inline auto Choice = PaintsWith::Best;  // for the next window
  Window(const std::string& title, ivec2 size);
  ~Window();
  void SetIcon(const Picture& icon);
  void Resize(int width, int height);
  void Paint();                         // does nothing while it is minimised
  vec2 ScreenSize() const;              // in pixels
  vec2 ToScreen(vec2 fractions) const;  // from fractions of the window, from the top

 private:
  bool FillsDisplay() const;
  void FollowSize();
  void RememberSize() const;
  int DisplayRate() const;
  ivec2 Pixels() const;
  SDL_Rect Place() const;
  void ChoosePainter();
  std::unique_ptr<WindowPainter> OpenCard(bool isReal) const;

  vec2 _shape;
  ivec2 _size, _ownSize, _openedSize;  // now, when it was last not maximised, and when it was opened
  bool _hasNewSize = false, _isMaximised, _isMinimised = false;
  bool _growsLater;  // Wayland closes a window that is maximised before it has shown a picture of its first size
  SDL_Window* _window = nullptr;
  std::unique_ptr<WindowPainter> _painter;
  Stage _stage;
};

}  // namespace engine
