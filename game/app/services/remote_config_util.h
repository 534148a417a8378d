#pragma once

// Values that can change without a new version of the game. Until they are fetched, or without a network, those of
// content/settings/remote_config_defaults.json hold. An unknown key reads as empty.
namespace RemoteConfigUtil {

Answer<bool> Fetch();
bool ContainsKey(const std::string& key);
std::string GetStringValue(const std::string& key);
int GetIntValue(const std::string& key);
bool GetBoolValue(const std::string& key);

}  // namespace RemoteConfigUtil
