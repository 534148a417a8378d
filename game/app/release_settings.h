#pragma once

ENUM(TargetServer, DEV, STAGED, LIVE)

// The server that the game is built for, from content/settings/release.json. Players get LIVE.
namespace ReleaseSettings {

::TargetServer TargetServer();
std::string TargetServerString();
std::string ContentBuildNumber();  // from the remote config
// Applies to this run of the program, including soft restarts. Without a target, the file's setting applies again.
void SetTargetServer(std::optional<::TargetServer> target);

}  // namespace ReleaseSettings
