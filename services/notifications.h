#pragma once

namespace engine {

ENUM(NotificationState, Unknown, Scheduled, Delivered, Unavailable)

struct NotificationChannel {
  std::string Id, Name, Description, SmallIcon, LargeIcon;
};

namespace Notifications {
void Schedule(int id, const std::string& title, const std::string& text, const DateTime& time);
void CancelAll();
void RemoveShown();
NotificationState State(int id);
void RegisterChannel(const NotificationChannel& channel);  // what the phone's settings say about them
}  // namespace Notifications

}  // namespace engine
