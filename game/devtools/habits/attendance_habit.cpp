#include "game/devtools/habits/claims.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/attendance/attendance_window_context.h"

namespace {

// Takes the presents for the day, for three days in a row and for a full card.
class AttendanceHabit : public Habit {
 public:
  AttendanceHabit() { Handle(WindowName::Attendance, Claim); }

  bool PlayAtHome() override { return Finger::Press("Home/AttendanceButton/Badge"); }

 private:
  static bool Claim() {
    auto window = ContextOf<AttendanceWindowContext>();
    bool isCardFull = window->HasGrantableRewardForConsecutiveAttendanceStamp.Get();
    if (window->IsStampViewActive.Get()) return isCardFull && Finger::Press("Attendance/Receive");
    if (window->HasGrantableRewardForConsecutiveAttendance.Get()) return Finger::Press("Attendance/Prize/Button");
    return Claims::PressReward(window->PairedRewardItemContexts) || Finger::Press("Attendance/Loyalty/Badge");
  }
};
HABIT(AttendanceHabit)

}  // namespace
