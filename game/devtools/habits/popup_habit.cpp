#include "game/devtools/habit.h"

namespace {

// Confirms questions, accepts rewards, reads the news, and follows guides.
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
