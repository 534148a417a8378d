/*
 * Restores a check mark from the device's preferences, then listens to it so that each change is
 * written back at once. The daily variant also stores the day after the change as an end date.
 */
#include "game/ui/check_marks.h"

#include "game/foundation/date_time_util.h"
#include "game/foundation/server_clock.h"
#include "game/logic/time_manager.h"

namespace {
using DateTimeUtil::DateTimeFormat::yyyyMMdd;

std::string KeyOfEnd(const std::string& key) { return key + "_REFRESH_TIME"; }
DateTime Tomorrow() { return ServerClock::DateTimeLocalNow() + std::chrono::days(1); }

void SetForToday(const std::string& key, bool isSet) {
  Preferences::SetText(KeyOfEnd(key), isSet ? Tomorrow().Text(yyyyMMdd) : "");
  Preferences::SetInt(key, isSet);
  Preferences::Save();
}

// A mark set on the 5th stores the 6th. It holds while tomorrow is the 6th, and lapses on the 6th,
// when tomorrow is the 7th.
bool IsStillToday(const std::string& key) {
  auto end = DateTimeUtil::TryParseExactLocalString(Preferences::GetText(KeyOfEnd(key)), yyyyMMdd);
  return end && DateTimeUtil::IsSameDay(*end, Tomorrow());
}
}  // namespace

void RememberCheckMark(Listener& owner, Property<bool>& mark, const std::string& key) {
  mark.Set(Preferences::GetInt(key) == 1);
  owner.Listen(mark.OnChanged, [key](bool isSet) {
    Preferences::SetInt(key, isSet);
    Preferences::Save();
  });
}

void RememberCheckMarkForToday(Listener& owner, Property<bool>& mark, const std::string& key) {
  mark.Set(Preferences::GetInt(key) == 1);
  owner.Listen(mark.OnChanged, [key](bool isSet) { SetForToday(key, isSet); });
  // Must follow the listener above, or the reset would not be saved.
  if (!IsStillToday(key)) mark.Set(false);  // which also clears it on the device
  // The mark is captured by reference, so it must live as long as the owner listens.
  owner.Listen(TimeManager::Instance()->OnDailyReset, [&mark] { mark.Set(false); });
}
