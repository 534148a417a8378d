/*
 * Sends events to the attribution service. Named events, ad revenue and quests pass through one
 * helper, which adds the player's id; the request to forget the device is recorded directly and
 * carries no id. The daily count of watched ads is kept in the preferences, so it outlasts a
 * restart.
 */
#include "game/app/services/attribution_manager.h"

#include "game/foundation/hashed_preferences.h"
#include "game/foundation/server_clock.h"
#include "game/foundation/text_util.h"
#include "game/server/backend_manager.h"

namespace AttributionManager {
namespace {
const std::set<int> FollowedQuests = {
    1000, 1001, 1002, 1003, 1004, 1006, 1007, 1009, 1011, 1012, 1014, 1015, 1016, 2000, 2001, 2002, 2003, 2004, 2006,
    2007, 2008, 2011, 2012, 2014, 2018, 2020, 2022, 2024, 2028, 2032, 2036, 2038, 2040, 2046, 2048, 2050, 2056, 2059,
    2064, 2066, 2068, 2073, 2076, 2080, 2083, 2086, 2089, 2091, 2098, 3000, 3001, 3002, 3003, 3004, 3005, 3007, 3008,
    3010, 3012, 3013, 3016, 3019, 3020, 3022, 3026, 3031, 3037, 3039, 3042, 3045, 3048, 3051, 3056, 3061, 3066, 3071,
    3076, 3081, 3086, 3091, 3096, 3101, 3103, 3108, 3113, 3118, 3123, 3128, 3133, 3134, 3140, 3145, 3149, 3150, 3155,
    3160, 3165, 3170, 3175, 3180, 3185, 3190, 3195, 3197, 3200, 3203, 3208, 3211, 3213, 3216, 3219, 3221, 3224, 3227,
    3229, 3232, 3235, 3237, 3240, 3243, 3245, 3248, 3251, 3253, 3256, 3260, 3262, 3267, 3270};

// Works on its own copy of the data, so the caller's object stays as it was. A MemberID already in
// it is replaced.
void Send(const std::string& event, Json data) {
  data["MemberID"] = BackendManager::UUID();
  Analytics::Record("attribution", event, data);
}

// Counts from 1: on 1 February, 31 whole days have passed since 1 January, which gives 32.
int64_t DayOfYear(DateTime date) { return (date - DateTime::Of(date.Year(), 1, 1)) / std::chrono::days(1) + 1; }

Task<> AskForTracking() {
  constexpr const char* meanings[] = {"The user has not responded to the access prompt yet.",
                                      "Access to app-related data is blocked at the device level.",
                                      "The user has denied access to app-related data for device tracking.",
                                      "The user has approved access to app-related data for device tracking."};
  // The status is used as an index, so the texts above must stay in the order of its values.
  auto status = co_await Analytics::AskForTracking();
  Log::Write(LogLevel::Info, meanings[static_cast<int>(status)]);
}
}  // namespace

void TrackEvent(AttributionEvent event, const Json& data) { Send(EnumName(event), data); }

void TrackAdRevenue(const Json& impression) { Send("AdRevenue", impression); }

void TrackEvent_IAAComplete() {
  constexpr auto key = "IAA_COMPLETE_COUNT";
  constexpr int followedCount = 3;
  TrackEvent(AttributionEvent::IAA_COMPLETE);
  auto today = std::to_string(DayOfYear(ServerClock::DateTimeUtcNow()));
  auto stored = HashedPreferences::GetString(key);
  // The stored text is "day|count". On day 32, "32|2" gives 3; on day 33 it no longer matches and
  // the count restarts at 1. The bar keeps day 3 from matching "32|2". A count that cannot be read
  // is taken as 0.
  int count =
      stored.starts_with(today + "|") ? TextUtil::TryParseInt(stored.substr(today.size() + 1)).value_or(0) + 1 : 1;
  // Equality, so that the fourth ad of the day does not send it again.
  if (count == followedCount) TrackEvent(AttributionEvent::IAA_COUNT);
  HashedPreferences::SetString(key, fmt::format("{}|{}", today, count));
  Preferences::Save();
}

void TrackEvent_Quest(int questIndex) {
  if (FollowedQuests.contains(questIndex)) Send(fmt::format("QUEST_{}", questIndex), Json::object());
}

void ForgetDevice() { Analytics::Record("attribution", "ForgetDevice"); }

Answer<> RequestATT() { return Begin(AskForTracking()); }
ATTAuthorizationStatus GetAppTrackingAuthorizationStatus() { return Analytics::TrackingStatus(); }

}  // namespace AttributionManager
