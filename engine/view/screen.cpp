#include "engine/view/memory_target.h"
#include "engine/view/window.h"

namespace engine {
namespace {

struct ScreenState {
  ivec2 Size{540, 960};
  int FrameRate = 60;
  float Fineness = 1;
  std::string Title;
  Picture Icon;
};
Static<ScreenState> s_screen;
// Only `CloseWindow` closes it. When the player logs out of the desktop, the display ends the program, and closing the
// window would wait for that display.
auto& s_window = *new std::unique_ptr<Window>;

// Screenshots are painted larger and then shrunk, which smooths their edges.
constexpr int ShotFineness = 2;
Static<MemoryTarget> s_shots;  // for screenshots of single cameras, which often come in a row

}  // namespace

vec2 Screen::Size() { return s_window ? s_window->ScreenSize() : vec2(s_screen->Size); }
int Screen::FrameRate() { return s_screen->FrameRate; }
void Screen::SetFrameRate(int framesPerSecond) { s_screen->FrameRate = std::clamp(framesPerSecond, 1, 240); }

float Screen::Fineness() { return s_screen->Fineness; }
void Screen::SetFineness(float fineness) { s_screen->Fineness = std::clamp(fineness, 0.25f, 1.f); }

void Screen::SetSize(int width, int height) {
  s_screen->Size = {std::max(width, 1), std::max(height, 1)};
  if (s_window) s_window->Resize(s_screen->Size.x, s_screen->Size.y);
}

void Screen::SetTitle(const std::string& title) { s_screen->Title = title; }
void Screen::SetIcon(const Picture& icon) { s_screen->Icon = icon; }
void Screen::OpenWindow() {
  s_window = std::make_unique<Window>(s_screen->Title, s_screen->Size);
  if (s_screen->Icon) s_window->SetIcon(s_screen->Icon);
}
void Screen::CloseWindow() { s_window.reset(); }
bool Screen::HasWindow() { return s_window != nullptr; }

vec2 Screen::FromWindow(vec2 fractions) {
  return s_window ? s_window->ToScreen(fractions) : vec2(fractions.x, 1 - fractions.y) * Size();
}

Picture Screen::Capture(Rect part) {
  auto size = ivec2(Size());
  MemoryTarget target;  // too large to keep
  target.Begin(size.x * ShotFineness, size.y * ShotFineness, Stage::Night);
  Stage().Paint(target);
  auto picture = target.Take(ShotFineness);
  if (part.Width <= 0 || part.Height <= 0) return picture;
  return picture.Cut(part, int(std::lround(part.Width)), int(std::lround(part.Height)));
}

Picture Camera::Shoot(int width, int height) const {
  if (width <= 0 || height <= 0) return {};
  auto& target = *s_shots;
  target.Begin(width * ShotFineness, height * ShotFineness);
  Stage().Paint(*this, target);
  return target.Take(ShotFineness);
}

void FrameSteps::Draw() {
  if (s_window) s_window->Paint();
}

}  // namespace engine
