/*
 * Puts the phone's local notifications behind free functions that share one flag, s_isInitialized.
 * Initialize asks for the permission, registers the channel and clears what is on display, and it
 * sets the flag only when all of that has worked. Scheduling depends on the permission and on the
 * player's own toggle, not on the flag. The number of a category serves as the id of its
 * notification, so a category has a single slot.
 */
#include "game/app/services/mobile_notification.h"

#include "services/notifications.h"

#include "game/foundation/crash_log.h"
#include "game/foundation/permission_util.h"

namespace MobileNotification {
namespace {
constexpr auto ToggleKey = "PUSH_NOTIFICATION";
const Static<bool> s_isInitialized;

Task<> Prepare() {
  co_await PermissionUtil::RequestPermissionForNotificationIfNeeded();
  Notifications::RegisterChannel({.Id = "com.quillo.notification_channel",
                                  .Name = "Mugwell",
                                  .Description = "Generic notifications",
                                  .SmallIcon = "app_icon_small",
                                  .LargeIcon = "app_icon_large"});
  // The flag is set after the last step, so a failure in an earlier one leaves it false and the
  // next Initialize starts over.
  CancelAllDisplayedLocalNotifications();
  *s_isInitialized = true;
}

// The cafe opens even if this fails.
Task<> TryPrepare() {
  try {
    co_await Prepare();
  } catch (const std::exception& error) {
    CrashLog::LogCrashReportException(fmt::format("[MobileNotification] {}", error.what()));
  }
}

// Looks at the slot's state first. An unavailable one drops the request without a log line.
void Schedule(int id, const std::string& title, const std::string& text, const DateTime& localTime) {
  auto state = Notifications::State(id);
  if (state == NotificationState::Delivered)
    Notifications::RemoveShown();  // the next call schedules it again
  else if (state != NotificationState::Unavailable)
    Notifications::Schedule(id, title, text, localTime);
}
}  // namespace

// Players who have refused notifications are asked again.
Answer<> Initialize() {
  // A permission withdrawn in the phone's settings makes this false again, even after an earlier
  // success.
  return IsInitialized() && PermissionUtil::HasPermissionForNotification() ? Given() : Begin(TryPrepare());
}
bool IsInitialized() { return *s_isInitialized; }

bool HasPermission() {
  // A toggle that was never set counts as on.
  return PermissionUtil::HasPermissionForNotification() && Preferences::GetInt(ToggleKey, 1) == 1;
}

void SetLocalNotificationToggle(bool isOn) {
  Preferences::SetInt(ToggleKey, isOn);
  Preferences::Save();
  // Turning the toggle on again brings nothing back; notifications return as callers schedule
  // them.
  if (!isOn) CancelAllScheduledLocalNotifications();
}

void ScheduleLocalNotification(NotificationCategory category, const std::string& title, const std::string& text,
                               const DateTime& localTime) {
  // The time must be local, as it is compared with the local clock. A time equal to now is already
  // too late.
  if (!HasPermission() || localTime <= Clock::LocalNow()) return;
  Log::Guard("MobileNotification", [&] { Schedule(static_cast<int>(category), title, text, localTime); });
}

void CancelAllScheduledLocalNotifications() { Log::Guard("MobileNotification", Notifications::CancelAll); }
void CancelAllDisplayedLocalNotifications() { Log::Guard("MobileNotification", Notifications::RemoveShown); }

void CancelAllLocalNotifications() {
  CancelAllScheduledLocalNotifications();
  CancelAllDisplayedLocalNotifications();
}

}  // namespace MobileNotification
