#include "game/devtools/habit.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/in_game_window_context.h"

namespace {

// Brews for each guest, and takes what the bubbles on the floor offer.
class FloorHabit : public Habit {
 public:
  FloorHabit() : Habit(Eagerness::AtOnce) {}

  bool PlayAtHome() override { return Finger::Press("InGame/Brew") || TakeBubble(); }

 private:
  static bool TakeBubble() {
    auto& bubbles = ContextOf<InGameWindowContext>()->InteractableBubbles;
    if (bubbles.Count() == 0) return false;
    if (!Finger::PressIn(*bubbles[0], "Button")) bubbles[0]->OnClick();  // it lies beside the screen
    return true;
  }
};
HABIT(FloorHabit)

}  // namespace
