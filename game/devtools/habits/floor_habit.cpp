#include "game/devtools/habit.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/in_game_window_context.h"
#include "game/cafe/showcase/pickup_case.h"
#include "game/cafe/towers/drip_tower.h"

namespace {

// Brews for each guest, and takes what the bubbles on the floor offer.
class FloorHabit : public Habit {
 public:
  FloorHabit() : Habit(Eagerness::AtOnce) {}

  bool PlayAtHome() override { return Brew() || TakeBubble(); }

 private:
  static bool Brew() {
    if (!PlayScript::Find("InGame/Brew")) return false;
    if (!Finger::Press("InGame/Brew")) DripTower::Get()->CheckFocusInterrupted();  // the camera was left elsewhere
    return true;
  }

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
