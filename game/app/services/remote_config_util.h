#pragma once

// Values that can change without a new version of the game. An unknown key reads as empty.
namespace RemoteConfigUtil {

std::string GetStringValue(const std::string& key);

}  // namespace RemoteConfigUtil
