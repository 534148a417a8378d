/*
 * Follows the staffing badge to the worker window and hires the first worker there that is
 * hirable. Each call makes one hire, and the handler returns false when nobody is left.
 */
#include "game/devtools/habit.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/worker_window_context.h"

namespace {

// Hires every mouse that the player can afford.
class HiringHabit : public Habit {
 public:
  HiringHabit() { Handle(WindowName::Worker, HireMouse); }

  bool PlayAtHome() override { return Finger::Press("Home/Staffing/Badge"); }

 private:
  static bool HireMouse() {
    for (auto& crew : ContextOf<WorkerWindowContext>()->WorkerCells)
      if (crew->IsHirable()) return Finger::PressIn(*crew, "ButtonSpace/Hire/Button");
    return false;
  }
};
HABIT(HiringHabit)

}  // namespace
