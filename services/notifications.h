#pragma once

namespace engine {

ENUM(NotificationState, Unknown, Scheduled, Delivered, Unavailable)

namespace Notifications {
void Schedule(int id, const std::string& title, const std::string& text, const DateTime& time);
void CancelAll();
void RemoveShown();
NotificationState State(int id);
Answer<> AskReview();
}  // namespace Notifications

}  // namespace engine
