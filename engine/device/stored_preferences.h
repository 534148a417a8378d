#pragma once

namespace engine::Preferences {

// For code that goes through everything that is stored.
std::vector<std::string> Keys();
void Rename(const std::string& key, const std::string& newKey);  // with its value

}  // namespace engine::Preferences
