#include "game/devtools/habit.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/boxes/reward_box_window_context.h"

namespace {

// Empties each full box, with an ad only if that is free or the only way. The cashier and the cheese truck have
// bubbles, which FloorHabit taps.
class BoxesHabit : public Habit {
 public:
  BoxesHabit() {
    Handle(WindowName::TipBox, [] { return Empty(*ContextOf<TipBoxWindowContext>(), "TipBox"); });
    Handle(WindowName::CheeseBox, [] { return Empty(*ContextOf<CheeseBoxWindowContext>(), "CheeseBox"); });
    Handle(WindowName::SpeedBoostBox, {"SpeedBoostBox/AdButton/Button", "FocusMode/Cancel"});
    Handle(WindowName::PaidCheeseTower,
           {"PaidCheeseTower/Warning/Confirm", "PaidCheeseTower/Get", "PaidCheeseTower/Close"});
  }

  bool PlayAtHome() override {
    return Finger::Press("Home/TipBox/Button") || Finger::Press("Home/CheeseBox/Cheese") ||
           Finger::Press("Home/SpeedBoostBox/Button");
  }

 private:
  static bool Empty(const RewardBoxWindowContext& popup, const std::string& window) {
    if (!popup.IsFull.Get()) return Finger::Press("FocusMode/Cancel");
    Finger::Press(window + (popup.IsFreeAd.Get() ? "/AdButton/Ad" : "/Plain/Get"));
    return true;  // the plain button takes a moment to appear
  }
};
HABIT(BoxesHabit)

}  // namespace
