/*
 * Answers lookups from two layers: the settings of the cloud service and, beneath them, the
 * defaults from a file of the game. The initializer functions fetch the upper layer, with or
 * without a time limit. The typed readers go through GetStringValue, so a number and the same
 * number stored as text read alike.
 */
#include "game/app/services/remote_config_util.h"

#include <charconv>

#include "services/cloud.h"

#include "game/app/services/cloud_services_manager.h"
#include "game/foundation/coroutine_helper.h"
#include "game/foundation/text_util.h"

namespace {
constexpr double TimeLimitSeconds = 10;

struct Defaults {
  Json Values = RemoteConfigInitializer::GetDefaultValues();
};
const Static<Defaults> s_defaults;

// A null in the cloud settings counts as missing, so the default shows through. The pointer leads
// into one of the two objects, and GetStringValue copies the value at once.
const Json* Find(const std::string& key) {
  for (const Json* values : {&Cloud::Settings(), &std::as_const(s_defaults->Values)})
    if (auto value = values->find(key); value != values->end() && !value->is_null()) return &*value;
  return nullptr;
}

// An empty failure text means success; each way to fail fills it, and the end of the method logs
// it.
Task<bool> Fetch() {
  std::string failure;
  try {
    if (!CloudServicesManager::IsInitialized()) {
      failure = "Could not resolve all cloud services dependencies: Unavailable";
    } else if (!co_await Cloud::FetchSettings()) {
      failure = "FetchAsync incomplete: Status 'Faulted'";
      // The answer is still false, but this routine keeps asking in the background.
      CoroutineHelper::Instance()->StartRoutine("Settings", CoroutineHelper::AskUntilItComes(Cloud::FetchSettings));
    }
  } catch (const std::exception& error) {
    failure = fmt::format("Failed to initialize remote config! {}", error.what());
  }
  if (failure.empty())
    Log::Info("Remote data loaded and ready (last fetch time {}).", Clock::UtcNow().Text("yyyy-MM-dd HH:mm:ss"));
  else
    CrashLog::LogCrashReport(failure, CrashLogLevel::Error);
  co_return failure.empty();
}

Task<bool> FetchInTime() {
  auto fetch = Begin(Fetch());
  // Checks once a frame. Giving up does not stop the fetch.
  for (double start = Clock::RealTime(); !fetch.IsDone(); co_await NextFrame())
    if (Clock::RealTime() - start > TimeLimitSeconds) co_return false;
  co_return fetch.Get();
}
}  // namespace

Answer<bool> RemoteConfigInitializer::ExecuteTask() { return Begin(Fetch()); }
Answer<bool> RemoteConfigInitializer::Execute() { return Begin(FetchInTime()); }

Json RemoteConfigInitializer::GetDefaultValues() {
  auto defaults = Json::object();
  try {
    auto file = Files::ReadContent("settings/remote_config_defaults.json").value();
    // Lists and objects become text, so [1,2] is stored as "[1,2]", the form GetStringValue would
    // give. Nulls are skipped. After an exception, the entries copied so far are still returned.
    for (auto& [key, value] : file.items())
      if (!value.is_null()) defaults[key] = value.is_structured() ? Json(value.dump()) : value;
  } catch (const std::exception& error) {
    Log::Error("Failed to load remote config default values! {}", error.what());
  }
  return defaults;
}

namespace RemoteConfigUtil {

bool ContainsKey(const std::string& key) { return Find(key) != nullptr; }

std::string GetStringValue(const std::string& key) {
  auto value = Find(key);
  if (!value) return "";
  // Text comes back without quotes, other types as JSON: 5 gives "5" and true gives "true".
  return value->is_string() ? value->get<std::string>() : value->dump();
}

int64_t GetLongValue(const std::string& key) {
  auto text = GetStringValue(key);
  int64_t number = 0;
  // Stops at the first character that does not fit: "12.7" gives 12. Text without a leading
  // number, or a number beyond 64 bits, leaves 0.
  std::from_chars(text.data(), text.data() + text.size(), number);
  return number;
}

int GetIntValue(const std::string& key) { return static_cast<int>(GetLongValue(key)); }
double GetDoubleValue(const std::string& key) { return TextUtil::TryParseDouble(GetStringValue(key)).value_or(0); }
float GetFloatValue(const std::string& key) { return static_cast<float>(GetDoubleValue(key)); }
// Needs exactly "true" in lower case; 1 or "True" reads as false.
bool GetBoolValue(const std::string& key) { return GetStringValue(key) == "true"; }

}  // namespace RemoteConfigUtil
