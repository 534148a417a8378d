/*
 * Answers which server the game uses: a target chosen at run time comes first, then the one in
 * settings/release.json.
 */
#include "game/app/release_settings.h"

#include "game/app/services/remote_config_util.h"

namespace ReleaseSettings {
namespace {
struct Settings {
  ::TargetServer Target = TargetServer::DEV;
  Settings() {
    auto file = Files::ReadContent("settings/release.json").value_or(Json::object());
    // DEV is the result in three cases: the file cannot be read, it has no TargetServer, or it
    // names one that ParseEnum does not know.
    Target = ParseEnum<::TargetServer>(file.value("TargetServer", "DEV"), true).value_or(Target);
  }
};
Static<Settings> s_settings;
std::optional<::TargetServer> s_chosen;  // not Static, so that it survives a soft restart
}  // namespace

::TargetServer TargetServer() { return s_chosen ? *s_chosen : s_settings->Target; }
void SetTargetServer(std::optional<::TargetServer> target) { s_chosen = target; }

std::string ContentBuildNumber() {
  return std::to_string(RemoteConfigUtil::GetIntValue(RemoteConfigKey::ContentBuildNumber));
}

std::string TargetServerString() {
  switch (TargetServer()) {
    case TargetServer::LIVE:
      return "live";
    case TargetServer::STAGED:
      return "staged";
    // Reached by DEV.
    default:
      return "dev";
  }
}

}  // namespace ReleaseSettings
