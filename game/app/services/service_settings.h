#pragma once

// Keys and ids of the game's accounts with outside services, from content/settings/services.json.
namespace ServiceSettings {

std::string Get(const std::string& key);  // empty if it is not set

}  // namespace ServiceSettings
