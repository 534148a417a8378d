#pragma once

ENUM(TargetServer, DEV, STAGED, LIVE)

// For which server the game is made; the setting stands in content/settings/release.json. Players get LIVE.
namespace ReleaseSettings {

::TargetServer TargetServer();
std::string TargetServerString();
std::string ContentBuildNumber();  // as the remote config tells it
// For this run of the program, soft restarts included. With none the file's setting holds again.
void SetTargetServer(std::optional<::TargetServer> target);

}  // namespace ReleaseSettings
