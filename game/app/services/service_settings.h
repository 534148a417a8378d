#pragma once

// What the game's accounts at the outside services go by: content/settings/services.json.
namespace ServiceSettings {

std::string Get(const std::string& key);  // empty when it is not set

}  // namespace ServiceSettings
