#pragma once

#include "engine/view/window_painter.h"
#include "engine/view/window_target.h"

namespace engine {

// Paints with the graphics card.
class CardPainter : public WindowPainter, Listener {
 public:
  explicit CardPainter(SDL_Window* window);
  ~CardPainter() override;
  bool IsOpen() const { return _target.has_value(); }  // whether there is a graphics card
  bool IsPlayed() const;  // whether the processor emulates the card; then our own painter is faster
  void Paint(Stage& stage, const SDL_Rect& place, ivec2 size) override;

 private:
  static int SDLCALL TakeEvent(void* self, SDL_Event* event);
  void Clear();
  void PaintAll(Stage& stage, ivec2 size);
  void FitTexture(ivec2 size);

  SDL_Renderer* _renderer;
  std::optional<WindowTarget> _target;
  SDL_Texture* _texture = nullptr;  // for painting at a lower resolution than the window's
  ivec2 _textureSize{0};
  bool _isLost = false;  // the card's memory has lost its contents
};

}  // namespace engine
