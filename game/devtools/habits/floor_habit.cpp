#include "game/devtools/habit.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/in_game_window_context.h"
#include "game/cafe/showcase/pickup_case.h"

namespace {

// Brews for each guest, and takes what the bubbles on the floor offer.
class FloorHabit : public Habit {
 public:
  FloorHabit() : Habit(Eagerness::AtOnce) {}

  bool PlayAtHome() override { return Finger::Press("InGame/Brew") || TakeBubble(); }

 private:
  static bool TakeBubble() {
    for (auto bubble : ContextOf<InGameWindowContext>()->InteractableBubbles) {
      if (bubble->FollowTarget && bubble->FollowTarget->Get<PickupCase>()) continue;  // it stays, and only tells
      if (!Finger::PressIn(*bubble, "Button")) bubble->OnClick();                     // it lies beside the screen
      return true;
    }
    return false;
  }
};
HABIT(FloorHabit)

}  // namespace
