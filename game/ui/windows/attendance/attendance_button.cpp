// The home screen's button to the daily stamps.
#include "game/foundation/announced.h"
#include "game/logic/attendance_logic.h"
#include "game/logic/game_logic.h"
#include "game/ui/notification_context.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/home/home_part_context.h"

// Only opens the window. Its place on the home screen and its red dot are announced separately at
// the end.
class AttendanceButtonContext : public HomePartContext {
 public:
  void ClickAttendanceButton() { UINavigation::Push(WindowName::Attendance); }
};
FIELDS(AttendanceButtonContext, ClickAttendanceButton)

namespace {

class AttendanceNotificationContext : public NotificationContext {
  bool IsLit() override {
    // One claimable reward of the three kinds is enough: a day, the streak or the stamp card.
    // While the content is locked the dot stays dark.
    auto& attendance = GameLogic::Attendance();
    return IsUnlocked(ContentType::Attendance) &&
           (attendance.HasGrantableReward() || attendance.HasGrantableRewardForConsecutiveAttendanceCompletion() ||
            attendance.HasGrantableRewardForConsecutiveAttendanceStampCompletion());
  }
  RedDotCauses DependsOn() override {
    // A condition added to IsLit needs its source in this list too, or the dot can go stale.
    return {SaveDataName::AttendanceData, SaveDataName::ShopData, GameLogic::Attendance().OnUpdated};
  }
};

}  // namespace

ANNOUNCE(Badge::Of<AttendanceNotificationContext>(BadgeType::Attendance));
ANNOUNCE(HomePart{
    .Layout = "attendance_button", .Place = HomePlace::RightTop, .Order = 40, .Content = ContentType::Attendance});
