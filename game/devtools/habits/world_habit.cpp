#include "game/devtools/habit.h"
#include "game/app/scenes/scene_control.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/world/world_window_context.h"

namespace {

// Buys the next cafe as soon as it can be paid, and moves there.
class WorldHabit : public Habit {
 public:
  WorldHabit() { Handle(WindowName::World, ChooseCafe); }

  bool PlayAtHome() override { return NextCafe() && Finger::Press("Home/WorldButton/Button"); }

 private:
  // Where the player has not been yet, when it can be paid or is.
  static std::shared_ptr<WorldCafeContext> NextCafe() {
    for (auto& cafe : ContextOf<WorldWindowContext>()->WorldCafes)
      if (cafe->CafeId > SceneControl::CurrentCafeIndex() &&
          (cafe->IsMovable.Get() || (cafe->IsPurchasable.Get() && Item::HasEnough(cafe->Price()))))
        return cafe;
    return nullptr;
  }

  static bool ChooseCafe() {
    auto cafe = NextCafe();
    return cafe && Finger::PressIn(*cafe, cafe->IsMovable.Get() ? "MoveButton/Button" : "BuyButton/Button");
  }
};
HABIT(WorldHabit)

}  // namespace
