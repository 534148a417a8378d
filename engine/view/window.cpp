#include "engine/view/window.h"

namespace engine {
namespace {

// Without a display SDL falls back on a driver that shows nothing. That is right only for who has asked for it.
void OpenDisplay() {
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
    throw std::runtime_error(fmt::format("cannot open a window: {}", SDL_GetError()));
  auto chosen = SDL_getenv("SDL_VIDEODRIVER");
  if (chosen && *chosen) return;
  std::string_view driver = SDL_GetCurrentVideoDriver();
  if (driver != "offscreen" && driver != "dummy" && driver != "evdev") return;
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
  throw std::runtime_error("cannot open a window: there is no display");
}

// The same shape, smaller where the display has no room for it and its title bar.
ivec2 FittedToDisplay(ivec2 size) {
  constexpr float usableShare = 0.9f;
  SDL_Rect display;
  if (SDL_GetDisplayUsableBounds(0, &display) != 0) return size;
  auto room = vec2(display.w, display.h) * usableShare / vec2(size);
  return glm::max(ivec2(vec2(size) * std::min({room.x, room.y, 1.f})), ivec2(1));
}

}  // namespace

Window::Window(const std::string& title, ivec2 size) : _shape(size) {
  OpenDisplay();
  size = FittedToDisplay(size);
  SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, 1);  // for smooth edges
  SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, 4);
  auto open = [&] {
    _window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y,
                               SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    _renderer = _window ? SDL_CreateRenderer(_window, -1, SDL_RENDERER_PRESENTVSYNC) : nullptr;
    return _renderer != nullptr;
  };
  if (!open()) {
    if (_window) SDL_DestroyWindow(_window);
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, 0);  // not every card has them
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, 0);
    if (!open()) throw std::runtime_error(fmt::format("cannot open a window: {}", SDL_GetError()));
  }
  SDL_RendererInfo info;
  SDL_GetRendererInfo(_renderer, &info);
  if (!(info.flags & SDL_RENDERER_SOFTWARE)) _card.emplace(_renderer);
  Listen(Program::OnPaused, [this](bool isPaused) { _isMinimised = isPaused; });
}

Window::~Window() {
  _card.reset();
  if (_picture) SDL_DestroyTexture(_picture);
  SDL_DestroyRenderer(_renderer);
  SDL_DestroyWindow(_window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::Resize(int width, int height) {
  _shape = {width, height};
  auto size = FittedToDisplay({width, height});
  SDL_SetWindowSize(_window, size.x, size.y);
}

SDL_Rect Window::Place() const {
  int width = 1, height = 1;
  SDL_GetRendererOutputSize(_renderer, &width, &height);
  auto size = glm::max(_shape * std::min(float(width) / _shape.x, float(height) / _shape.y), vec2(1));
  return {int(float(width) - size.x) / 2, int(float(height) - size.y) / 2, int(size.x), int(size.y)};
}

vec2 Window::ScreenSize() const {
  auto place = Place();
  return {place.w, place.h};
}

vec2 Window::ToScreen(vec2 fractions) const {
  auto place = Place();
  int width = 1, height = 1;
  SDL_GetRendererOutputSize(_renderer, &width, &height);
  return {fractions.x * float(width) - float(place.x), float(place.h + place.y) - fractions.y * float(height)};
}

void Window::FitPicture(ivec2 size) {
  if (std::exchange(_pictureSize, size) == size) return;
  if (_picture) SDL_DestroyTexture(_picture);
  auto access = _card ? SDL_TEXTUREACCESS_TARGET : SDL_TEXTUREACCESS_STREAMING;
  auto format = _card ? SDL_PIXELFORMAT_RGBA32 : SDL_PIXELFORMAT_XRGB8888;
  _picture = SDL_CreateTexture(_renderer, format, access, size.x, size.y);
  if (_picture) SDL_SetTextureScaleMode(_picture, SDL_ScaleModeLinear);
}

void Window::Clear() {
  SDL_RenderSetViewport(_renderer, nullptr);
  SDL_SetRenderDrawColor(_renderer, Stage::Night.R, Stage::Night.G, Stage::Night.B, Stage::Night.A);
  SDL_RenderClear(_renderer);
}

void Window::PaintOnCard(ivec2 size) {
  _card->Begin(vec2(size));
  _stage.Paint(*_card);
  _card->End();
}

void Window::PaintInMemory(ivec2 size) {
  _memory.Begin(size.x, size.y, Stage::Night);
  _stage.Paint(_memory);
  void* rows = nullptr;
  int pitch = 0;
  if (SDL_LockTexture(_picture, nullptr, &rows, &pitch) != 0) return;
  _memory.CopyForScreen(rows, pitch);
  SDL_UnlockTexture(_picture);
}

void Window::Paint() {
  if (_isMinimised) return;
  auto place = Place();
  ivec2 full(place.w, place.h);
  auto size = glm::max(ivec2(vec2(full) * Screen::Fineness()), ivec2(1));
  if (!_card || size != full) FitPicture(size);
  Clear();
  if (!_card) {
    PaintInMemory(size);
    SDL_RenderCopy(_renderer, _picture, nullptr, &place);
  } else if (size != full && _picture && SDL_SetRenderTarget(_renderer, _picture) == 0) {
    Clear();
    PaintOnCard(size);
    SDL_SetRenderTarget(_renderer, nullptr);
    SDL_RenderCopy(_renderer, _picture, nullptr, &place);
  } else {
    SDL_RenderSetViewport(_renderer, &place);
    PaintOnCard(full);
  }
  SDL_RenderPresent(_renderer);
}

}  // namespace engine
