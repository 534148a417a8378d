/*
 * Keeps scheduled notifications in a JSON file under their ids. Each change reads the whole file,
 * alters the object and writes it back, so nothing is held in memory between calls. Whether one is
 * pending or shown is not stored but follows from its ticks and the clock.
 */
#include "services/notifications.h"

#include "services/faults.h"

// Each notification is a line of notifications.json in the player's folder. One whose time has come counts as shown.
namespace engine::Notifications {
namespace {

std::string File() { return Files::Folder() + "/notifications.json"; }

// Leaves out damaged lines.
Json Stored() {
  auto stored = Json::parse(Files::Read(File()).value_or("{}"), nullptr, false);
  auto whole = Json::object();
  if (!stored.is_object()) return whole;
  for (auto& [id, notification] : stored.items())
    if (notification.contains("ticks") && notification["ticks"].is_number_integer()) whole[id] = notification;
  return whole;
}

void Write(const Json& notifications) {
  std::string text = "{";
  for (auto& [id, notification] : notifications.items())
    text += fmt::format("{}\n  {}: {}", text.size() > 1 ? "," : "", Json(id).dump(), notification.dump());
  Files::Write(File(), text + "\n}\n");
}

// Compares with local time, so the time given to Schedule has to be local too.
bool IsShown(const Json& notification) { return notification.at("ticks").get<int64_t>() <= Clock::LocalNow().Ticks; }

// Drops those whose state equals isShown: false cancels what is still to come, true clears what
// has been shown.
void RemoveWhere(bool isShown) {
  auto left = Json::object();
  // Needs a name: items() only refers to the object, and a temporary would be gone before the loop
  // runs.
  auto stored = Stored();
  for (auto& [id, notification] : stored.items())
    if (IsShown(notification) != isShown) left[id] = notification;
  Write(left);
}

}  // namespace

void Schedule(int id, const std::string& title, const std::string& text, const DateTime& time) {
  auto notifications = Stored();
  // The same id replaces the earlier notification. Only ticks decides when it counts as shown.
  notifications[std::to_string(id)] = {
      {"title", title}, {"text", text}, {"time", time.Text("yyyy-MM-dd HH:mm:ss")}, {"ticks", time.Ticks}};
  Write(notifications);
}

void CancelAll() { RemoveWhere(false); }
void RemoveShown() { RemoveWhere(true); }

NotificationState State(int id) {
  if (Faults::Of("Notifications.State").IsFailing) return NotificationState::Unavailable;
  auto notifications = Stored();
  auto found = notifications.find(std::to_string(id));
  // Also the answer for one that was cancelled or removed, or whose line is damaged.
  if (found == notifications.end()) return NotificationState::Unknown;
  return IsShown(*found) ? NotificationState::Delivered : NotificationState::Scheduled;
}

void RegisterChannel(const NotificationChannel& channel) {
  Json stored = {{"id", channel.Id},
                 {"name", channel.Name},
                 {"description", channel.Description},
                 {"icons", {channel.SmallIcon, channel.LargeIcon}}};
  Files::Write(Files::Folder() + "/notification_channel.json", stored.dump());
}

}  // namespace engine::Notifications
