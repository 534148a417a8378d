#include "engine/view/window.h"

#include "engine/device/pixels.h"
#include "engine/view/card_painter.h"
#include "engine/view/pace.h"
#include "engine/view/processor_painter.h"

namespace engine {
namespace {

// Without a display, SDL falls back on a driver that shows nothing. That is right only if it was asked for.
void OpenDisplay() {
  SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");             // while the game is not in front
  SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");  // the desktop keeps its effects
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
    throw std::runtime_error(fmt::format("cannot open a window: {}", SDL_GetError()));
  auto chosen = SDL_getenv("SDL_VIDEODRIVER");
  if (chosen && *chosen) return;
  std::string_view driver = SDL_GetCurrentVideoDriver();
  if (driver != "offscreen" && driver != "dummy" && driver != "evdev") return;
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
  throw std::runtime_error("cannot open a window: there is no display");
}

// The same proportions, smaller if the display has no room for the window and its title bar, and at most `largest`
// times the size.
ivec2 FittedToDisplay(ivec2 size, float largest) {
  constexpr float usableShare = 0.9f;
  SDL_Rect display;
  if (SDL_GetDisplayUsableBounds(0, &display) != 0) return size;
  auto room = vec2(display.w, display.h) * usableShare / vec2(size);
  return glm::max(ivec2(vec2(size) * std::min({room.x, room.y, largest})), ivec2(1));
}

// The keys that store how the player left the window.
constexpr auto WidthKey = "WindowWidth", HeightKey = "WindowHeight", MaximisedKey = "IsWindowMaximised";

ivec2 SizeToOpen(ivec2 usual) {
  constexpr float anyLarger = std::numeric_limits<float>::max();
  constexpr float readable = 0.3f;  // of the usual size
  ivec2 left(Preferences::GetInt(WidthKey), Preferences::GetInt(HeightKey));
  if (glm::any(glm::lessThan(vec2(left), vec2(usual) * readable))) return FittedToDisplay(usual, anyLarger);
  SDL_Rect display;  // this may be a different display than last time
  if (SDL_GetDisplayUsableBounds(0, &display) != 0) return left;
  return left.x < display.w && left.y < display.h ? left : FittedToDisplay(left, 1);
}

}  // namespace

Window::Window(const std::string& title, ivec2 size) : _shape(size), _isMaximised(Preferences::GetInt(MaximisedKey)) {
  OpenDisplay();
  _size = _ownSize = _openedSize = SizeToOpen(size);
  _growsLater = _isMaximised && SDL_GetCurrentVideoDriver() == std::string_view("wayland");
  Uint32 flags = SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | SDL_WINDOW_HIDDEN;
  if (_isMaximised && !_growsLater) flags |= SDL_WINDOW_MAXIMIZED;
  _window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, _size.x, _size.y, flags);
  if (!_window) throw std::runtime_error(fmt::format("cannot open a window: {}", SDL_GetError()));
  ChoosePainter();
  SDL_ShowWindow(_window);  // only now, because the graphics card may replace the window with one that it can draw to
  Listen(Program::OnPaused, [this](bool isPaused) { _isMinimised = isPaused; });
  Listen(Program::OnFocused, [](bool isFocused) {  // the screen stays awake while the game is played
    if (isFocused)
      SDL_DisableScreenSaver();
    else
      SDL_EnableScreenSaver();
  });
  Listen(Program::OnQuit, [this] { RememberSize(); });
}

Window::~Window() {
  _painter.reset();
  SDL_DestroyWindow(_window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::ChoosePainter() {
  if (Choice != PaintsWith::Processor) _painter = OpenCard(Choice == PaintsWith::Best);
  if (_painter) return;
  auto processor = std::make_unique<ProcessorPainter>(_window);
  if (processor->IsOpen())
    _painter = std::move(processor);
  else
    _painter = OpenCard(false);  // Wayland only shows what a card has painted, be it an emulated one
  if (!_painter) throw std::runtime_error(fmt::format("cannot paint the window: {}", SDL_GetError()));
}

// Null if there is no card, or if it has to be real and is not.
std::unique_ptr<WindowPainter> Window::OpenCard(bool isReal) const {
  for (int samples : {4, 0}) {  // samples smooth the edges, but not every card supports them
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, samples > 0);
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, samples);
    auto card = std::make_unique<CardPainter>(_window);
    if (!card->IsOpen()) continue;
    if (isReal && card->IsPlayed()) break;
    return card;
  }
  return nullptr;
}

void Window::SetIcon(const Picture& icon) {
  int width = icon.Width(), height = icon.Height();
  auto pixels = engine::Pixels::TurnOver(icon.Pixels(), width);
  auto surface =
      SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(_window, surface);
  SDL_FreeSurface(surface);
}

// SDL does not notice when the desktop turns on its full screen.
bool Window::FillsDisplay() const {
  if (SDL_GetWindowFlags(_window) & SDL_WINDOW_MAXIMIZED) return true;
  SDL_Rect display;
  return SDL_GetDisplayBounds(SDL_GetWindowDisplayIndex(_window), &display) == 0 && _size.x >= display.w &&
         _size.y >= display.h;
}

// A new size may come a frame before SDL hears that the window has been maximised. While the window is minimised, SDL
// has forgotten it, so it is too late to ask at the end.
void Window::FollowSize() {
  ivec2 size;
  SDL_GetWindowSize(_window, &size.x, &size.y);
  bool hasChanged = std::exchange(_size, size) != size;
  if (std::exchange(_hasNewSize, hasChanged) && !hasChanged) {
    _isMaximised = FillsDisplay();
    if (!_isMaximised) _ownSize = size;
  }
}

void Window::RememberSize() const {
  Preferences::SetInt(MaximisedKey, _isMaximised);
  if (_ownSize == _openedSize) return;  // it may only have been fitted to a small display
  Preferences::SetInt(WidthKey, _ownSize.x);
  Preferences::SetInt(HeightKey, _ownSize.y);
}

void Window::Resize(int width, int height) {
  _shape = {width, height};
  auto size = FittedToDisplay({width, height}, 1);
  SDL_SetWindowSize(_window, size.x, size.y);
}

// Frames per second, or 0 if unknown.
int Window::DisplayRate() const {
  SDL_DisplayMode mode{};
  SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(_window), &mode);
  return mode.refresh_rate;
}

ivec2 Window::Pixels() const {
  ivec2 size(1);
  SDL_GetWindowSizeInPixels(_window, &size.x, &size.y);
  return size;
}

SDL_Rect Window::Place() const {
  vec2 window(Pixels());
  auto size = glm::max(_shape * std::min(window.x / _shape.x, window.y / _shape.y), vec2(1));
  return {int(window.x - size.x) / 2, int(window.y - size.y) / 2, int(size.x), int(size.y)};
}

vec2 Window::ScreenSize() const {
  auto place = Place();
  return {place.w, place.h};
}

vec2 Window::ToScreen(vec2 fractions) const {
  auto place = Place();
  vec2 window(Pixels());
  return {fractions.x * window.x - float(place.x), float(place.h + place.y) - fractions.y * window.y};
}

void Window::Paint() {
  if (_isMinimised) return;
  FollowSize();
  Pace::Follow(DisplayRate());  // the player may have moved the window
  auto place = Place();
  _painter->Paint(_stage, place, glm::max(ivec2(vec2(place.w, place.h) * Screen::Fineness()), ivec2(1)));
  if (std::exchange(_growsLater, false)) SDL_MaximizeWindow(_window);
}

}  // namespace engine
