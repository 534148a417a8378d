#include "game/devtools/habit.h"

namespace {

// Agrees to what is asked, takes what is given, reads the news, and follows a guide.
class PopupHabit : public Habit {
 public:
  PopupHabit() {
    Handle(WindowName::Confirm, {"Confirm/Confirm"});
    Handle(WindowName::LevelUp, {"LevelUp/Confirm"});
    Handle(WindowName::ReceiveItem, {"ReceiveItem/Confirm"});
    Handle(WindowName::Notice, {"Notice/Next/Button"});
    Handle(WindowName::TutorialGuide, [] {
      if (!Finger::Press("TutorialGuide/Guide/Button")) Finger::TouchAnywhere();  // the guide only shows something
      return true;
    });
  }
};
HABIT(PopupHabit)

}  // namespace
