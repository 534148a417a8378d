/*
 * Makes single touches for a simulated player. PlayIn runs the handler of the given window, but on
 * the main window an app requested through OpenApp goes first. The timers hold a touch back until
 * the interval since its last success has passed.
 */
#include "game/devtools/habit.h"

#include "game/app/scenes/scene_control.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/main_window_context.h"

std::map<std::string, Habit::Maker>& Habit::Kinds() {
  // A local static is created at the first call, so registrations can run in whatever order the
  // files are initialised.
  static std::map<std::string, Maker> kinds;
  return kinds;
}

void Habit::Handle(WindowName window, std::function<bool()> touch) { _touches[window] = std::move(touch); }

void Habit::Handle(WindowName window, std::initializer_list<const char*> buttons) {
  Handle(window, [paths = std::vector(buttons)] { return std::ranges::any_of(paths, Finger::Press); });
}

bool Habit::PlayIn(WindowName window) {
  if (window == WindowName::Main && _wantedApp) {
    // The wish is cleared before the press, so a failed press is not repeated until OpenApp is
    // called again.
    auto app = ContextOf<MainWindowContext>()->GetAppCellContext(*std::exchange(_wantedApp, std::nullopt));
    return Finger::PressIn(*app, "On/Button");
  }
  auto touch = _touches.find(window);
  return touch != _touches.end() && touch->second();
}

bool Habit::OpenApp(AppType app) {
  if (!ContextOf<MainWindowContext>()->IsAppInstalled(app) || !Finger::Press("Home/PhoneButton")) return false;
  _wantedApp = app;
  return true;
}

bool NowAndThen::Try(const std::function<bool()>& touch) {
  if (_last && Clock::UtcNow() - *_last < _interval) return false;
  if (!touch()) return false;
  _last = Clock::UtcNow();
  return true;
}

bool NowAndThenInEachCafe::Try(const std::function<bool()>& touch) {
  // An existing timer is kept; a cafe seen for the first time gets a fresh one, which tries at
  // once.
  return _ofCafe.try_emplace(SceneControl::CurrentCafeIndex(), _interval).first->second.Try(touch);
}
