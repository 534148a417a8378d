#include "game/app/services/remote_config_util.h"

#include "services/cloud.h"

namespace RemoteConfigUtil {
namespace {
struct Defaults {
  Json Values;
  Defaults() {
    auto path = Files::ContentFolder() + "/settings/remote_config_defaults.json";
    Values = Json::parse(Files::Read(path).value_or("{}"), nullptr, false);
    if (Values.is_object()) return;
    Log::Error("[RemoteConfig] {} cannot be read", path);
    Values = Json::object();
  }
};
const Static<Defaults> s_defaults;
}  // namespace

Answer<bool> Fetch() { return Cloud::FetchSettings(); }

std::string GetStringValue(const std::string& key) {
  if (auto fetched = Cloud::Setting(key); !fetched.empty()) return fetched;
  auto value = s_defaults->Values.find(key);
  if (value == s_defaults->Values.end()) return "";
  return value->is_string() ? value->get<std::string>() : value->dump();
}

bool ContainsKey(const std::string& key) { return !GetStringValue(key).empty(); }

int GetIntValue(const std::string& key) { return std::atoi(GetStringValue(key).c_str()); }

bool GetBoolValue(const std::string& key) { return GetStringValue(key) == "true"; }

}  // namespace RemoteConfigUtil
