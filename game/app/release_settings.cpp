#include "game/app/release_settings.h"

#include "game/app/services/remote_config_util.h"

namespace ReleaseSettings {
namespace {
struct Settings {
  ::TargetServer Target = TargetServer::DEV;
  Settings() {
    auto file = Json::parse(Files::Read(Files::ContentFolder() + "/settings.json").value_or("{}"));
    Target = ParseEnum<::TargetServer>(file.value("TargetServer", "DEV"), true).value_or(Target);
  }
};
Static<Settings> s_settings;
}  // namespace

::TargetServer TargetServer() { return s_settings->Target; }
void SetTargetServer(::TargetServer target) { s_settings->Target = target; }

std::string ContentBuildNumber() {
  return std::to_string(RemoteConfigUtil::GetIntValue(RemoteConfigKey::ContentBuildNumber));
}

std::string TargetServerString() {
  switch (TargetServer()) {
    case TargetServer::LIVE:
      return "live";
    case TargetServer::STAGED:
      return "staged";
    default:
      return "dev";
  }
}

}  // namespace ReleaseSettings
