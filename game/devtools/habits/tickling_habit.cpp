#include "game/cafe/mice/manager_mouse.h"
#include "game/cafe/mice/worker_mouse.h"
#include "game/devtools/habit.h"
#include "game/devtools/habits/tasks.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"

namespace {

using enum OnboardingMission;

// When a mission asks for it: tickles a worker until it has had enough, and a manager, who also shows a trick.
class TicklingHabit : public Habit {
 public:
  TicklingHabit() : Habit(Eagerness::WhenIdle) {
    Handle(WindowName::FocusMode, [] { return Tasks::MissionAsksFor(PlayWorker) && TickleFocused<WorkerMouse>(); });
    Handle(WindowName::ManagerFocus, [] {
      return (Tasks::MissionAsksFor(PlayManager) && TickleFocused<ManagerMouse>()) ||
             (Tasks::MissionAsksFor(TouchManagerButton) && Finger::Press("ManagerFocus/Wave"));
    });
  }

  bool PlayAtHome() override {
    bool wantsManager = Tasks::MissionAsksFor(PlayManager) || Tasks::MissionAsksFor(TouchManagerButton);
    return _attempts.Try([=] {
      return (Tasks::MissionAsksFor(PlayWorker) && Catch<WorkerMouse>()) || (wantsManager && Catch<ManagerMouse>());
    });
  }

 private:
  // One that stands: who runs is gone before the finger has come down.
  template <class Kind>
  static bool Catch() {
    return std::ranges::any_of(Scenes::FindAll<Kind>(), [](Mouse* mouse) {
      bool stands = mouse->State == MouseState::Idle || mouse->State == MouseState::QueueRation;
      return stands && Finger::TapOnFloor(mouse->Object());
    });
  }

  template <class Kind>
  static bool TickleFocused() {
    auto mouse = dynamic_cast<Kind*>(ContextOf<FocusModeWindowContext>()->FocusTarget.Get());
    return mouse && Finger::TapOnFloor(mouse->Object());
  }

  NowAndThen _attempts{std::chrono::minutes(5)};
};
HABIT(TicklingHabit)

}  // namespace
