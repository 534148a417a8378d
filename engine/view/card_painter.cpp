/*
 * Paints a stage into the window through an SDL renderer, directly or by way of a texture that is
 * then stretched to its place. The constructor creates the target only for an accelerated
 * renderer, and Paint relies on it, so IsOpen must be true first. Events and clock jumps merely
 * set _isLost; the next Paint then rebuilds what the card held.
 */
#include "engine/view/card_painter.h"

#include <SDL_opengl.h>

#include "engine/core/device_clock.h"

namespace engine {
namespace {

// The graphics card's own name; empty if it gives none.
std::string NameOfCard() {
  // OpenGL can only be asked for its names while a context is current.
  if (!SDL_GL_GetCurrentContext()) return "";
  auto getString = reinterpret_cast<decltype(&glGetString)>(SDL_GL_GetProcAddress("glGetString"));
  auto name = getString ? reinterpret_cast<const char*>(getString(GL_RENDERER)) : nullptr;
  return name ? name : "";
}

}  // namespace

CardPainter::CardPainter(SDL_Window* window)
    : _renderer(SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC)) {
  SDL_RendererInfo info;
  if (_renderer && SDL_GetRendererInfo(_renderer, &info) == 0 && !(info.flags & SDL_RENDERER_SOFTWARE))
    _target.emplace(_renderer);
  // Some drivers lose everything when the machine sleeps, without reporting it.
  Listen(Clock::OnJumped, [this](TimeSpan) { _isLost = true; });
  SDL_AddEventWatch(TakeEvent, this);
}

CardPainter::~CardPainter() {
  // The watch goes first, as it holds a pointer to this painter. The target and the texture depend
  // on the renderer, which therefore goes last.
  SDL_DelEventWatch(TakeEvent, this);
  _target.reset();
  if (_texture) SDL_DestroyTexture(_texture);
  if (_renderer) SDL_DestroyRenderer(_renderer);
}

bool CardPainter::IsPlayed() const {
  auto name = NameOfCard();
  return std::ranges::any_of(std::array{"llvmpipe", "softpipe", "swrast", "SwiftShader", "Software", "GDI Generic"},
                             [&](auto played) { return name.find(played) != std::string::npos; });
}

int CardPainter::TakeEvent(void* self, SDL_Event* event) {
  if (event->type == SDL_RENDER_TARGETS_RESET || event->type == SDL_RENDER_DEVICE_RESET)
    static_cast<CardPainter*>(self)->_isLost = true;
  return 0;
}

void CardPainter::Paint(Stage& stage, const SDL_Rect& place, ivec2 size) {
  if (std::exchange(_isLost, false)) {
    _target.emplace(_renderer);
    // Forgetting the size makes FitTexture create a new texture even if the size is the same.
    _textureSize = ivec2(0);
  }
  if (size != ivec2(place.w, place.h)) FitTexture(size);
  // Clears the whole window, including the borders that place leaves free.
  Clear();
  // If there is no texture, or it can't be painted on, the stage is painted directly at the
  // window's resolution.
  if (size != ivec2(place.w, place.h) && _texture && SDL_SetRenderTarget(_renderer, _texture) == 0) {
    Clear();
    PaintAll(stage, size);
    SDL_SetRenderTarget(_renderer, nullptr);
    SDL_RenderCopy(_renderer, _texture, nullptr, &place);
  } else {
    SDL_RenderSetViewport(_renderer, &place);
    PaintAll(stage, {place.w, place.h});
  }
  SDL_RenderPresent(_renderer);
}

void CardPainter::Clear() {
  SDL_RenderSetViewport(_renderer, nullptr);
  SDL_RenderSetClipRect(_renderer, nullptr);
  SDL_SetRenderDrawColor(_renderer, Stage::Night.R, Stage::Night.G, Stage::Night.B, Stage::Night.A);
  SDL_RenderClear(_renderer);
}

void CardPainter::PaintAll(Stage& stage, ivec2 size) {
  _target->Begin(vec2(size));
  stage.Paint(*_target);
  _target->End();
}

void CardPainter::FitTexture(ivec2 size) {
  // The size is remembered even if creation fails, so a failure isn't repeated every frame.
  if (std::exchange(_textureSize, size) == size) return;
  if (_texture) SDL_DestroyTexture(_texture);
  _texture = SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, size.x, size.y);
  if (_texture) SDL_SetTextureScaleMode(_texture, SDL_ScaleModeLinear);
}

}  // namespace engine
