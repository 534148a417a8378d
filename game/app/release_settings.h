#pragma once

ENUM(TargetServer, DEV, STAGED, LIVE)

// For which server this build is made; the setting stands in content/settings.json.
namespace ReleaseSettings {

::TargetServer TargetServer();
std::string TargetServerString();
std::string ContentBuildNumber();             // as the remote config tells it
void SetTargetServer(::TargetServer target);  // for this run

}  // namespace ReleaseSettings
