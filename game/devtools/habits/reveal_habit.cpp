#include "game/devtools/habit.h"

namespace {

// Taps through the reveal of whatever was drawn or given.
class RevealHabit : public Habit {
 public:
  RevealHabit() {
    for (auto window : {WindowName::GachaBase, WindowName::ManagerGachaReveal})
      Handle(window, [window] {
        Finger::Press(EnumName(window) + "/Anywhere");
        return true;  // it closes by itself
      });
    Handle(WindowName::RandomPickResult, {"RandomPickResult/Confirm"});
  }
};
HABIT(RevealHabit)

}  // namespace
