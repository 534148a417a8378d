#pragma once

ENUM(NotificationCategory, DutchTower)

// Calls the player back when something is ready: at most one notification for each category.
namespace MobileNotification {

Answer<> Initialize();  // asks for the permission
bool IsInitialized();
bool HasPermission();  // from the phone, and by the player's own setting
void SetLocalNotificationToggle(bool isOn);
void ScheduleLocalNotification(NotificationCategory category, const std::string& title, const std::string& text,
                               const DateTime& localTime);

void CancelAllScheduledLocalNotifications();
void CancelAllDisplayedLocalNotifications();
void CancelAllLocalNotifications();  // both

}  // namespace MobileNotification
