#pragma once

// Values that can change without a new version of the game. Until they are fetched, those of the last start apply, and
// before the first fetch those in content/settings/remote_config_defaults.json.
namespace RemoteConfigKey {
inline constexpr auto ExperimentInfo = "experiment_info";
inline constexpr auto HallOfFameEnabled = "hof_enabled";
inline constexpr auto ContentBuildNumber = "content_build_number";
inline constexpr auto RemoteDataTableEnabled = "remote_datatable_enabled";
}  // namespace RemoteConfigKey

namespace RemoteConfigInitializer {

Answer<bool> ExecuteTask();  // true: fetched, and in use
Answer<bool> Execute();      // the same, but false after 10 s; values that arrive later are still used
Json GetDefaultValues();     // by key; lists and objects as JSON text

}  // namespace RemoteConfigInitializer

// An unknown key, or a value of another type, reads as 0, false or empty.
namespace RemoteConfigUtil {

bool ContainsKey(const std::string& key);
int64_t GetLongValue(const std::string& key);
int GetIntValue(const std::string& key);  // the low 32 bits
double GetDoubleValue(const std::string& key);
float GetFloatValue(const std::string& key);
bool GetBoolValue(const std::string& key);
std::string GetStringValue(const std::string& key);

}  // namespace RemoteConfigUtil
