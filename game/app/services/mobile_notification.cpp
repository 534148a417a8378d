#include "game/app/services/mobile_notification.h"

#include "services/notifications.h"

#include "game/foundation/permission_util.h"

namespace MobileNotification {
namespace {
constexpr auto ToggleKey = "PUSH_NOTIFICATION";

Task<> AskAndClear() {
  co_await PermissionUtil::RequestPermissionForNotificationIfNeeded();
  Notifications::RemoveShown();
}
}  // namespace

Answer<> Initialize() { return Begin(AskAndClear()); }

bool HasPermission() {
  return PermissionUtil::HasPermissionForNotification() && Preferences::GetInt(ToggleKey, 1) == 1;
}

void SetLocalNotificationToggle(bool isOn) {
  Preferences::SetInt(ToggleKey, isOn);
  Preferences::Save();
  if (!isOn) Notifications::CancelAll();
}

void ScheduleLocalNotification(NotificationCategory category, const std::string& title, const std::string& text,
                               const DateTime& localTime) {
  if (!HasPermission() || localTime <= Clock::LocalNow()) return;
  int id = static_cast<int>(category);
  switch (Notifications::State(id)) {
    case NotificationState::Delivered:
      Notifications::RemoveShown();  // the next call schedules anew
      break;
    case NotificationState::Unavailable:
      break;
    default:
      Notifications::Schedule(id, title, text, localTime);
  }
}

void CancelAllLocalNotifications() {
  Notifications::CancelAll();
  Notifications::RemoveShown();
}

}  // namespace MobileNotification
