#pragma once

// The cloud suite: remote settings, crash reports, push messages and stored files. The game reaches it through
// CloudServicesManager and RemoteConfigUtil.
namespace engine::Cloud {

Answer<bool> Start();
void SetVerbose(bool isVerbose);  // it logs each of its calls
Answer<std::string> PushToken();

// Settings: those of content/server/settings.json.
Answer<bool> FetchSettings();
const Json& Settings();  // the last ones fetched, even if that was before this start

// Crash reports are written to a log in the player's folder, with all secrets removed.
void SetUser(const std::string& id);
void Report(const std::string& line);

// Stored files, such as "hall_of_fame/rain.png". A failure is the answer's error.
Answer<> Download(const std::string& path, const std::string& file, std::stop_token stop = {});
Answer<> SetMetadata(const std::string& path, const TextMap& metadata);  // other keys stay
Answer<TextMap> Metadata(const std::string& path);

}  // namespace engine::Cloud
