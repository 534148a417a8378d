#include "game/devtools/habit.h"

namespace {

// Agrees to what is asked, takes what is given, and follows a guide.
class PopupHabit : public Habit {
 public:
  PopupHabit() {
    Handle(WindowName::Confirm, {"Confirm/Confirm"});
    Handle(WindowName::LevelUp, {"LevelUp/Confirm"});
    Handle(WindowName::ReceiveItem, {"ReceiveItem/Confirm"});
    Handle(WindowName::TutorialGuide, [] {
      Finger::Press("TutorialGuide/Guide/Button");
      return true;  // else it is still to come
    });
  }
};
HABIT(PopupHabit)

}  // namespace
