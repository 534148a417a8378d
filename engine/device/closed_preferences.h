#pragma once

namespace engine::Preferences {

// Of a folder that another program may be using, or that is closed to this one. Empty if it cannot be read.
std::string TextIn(const std::string& folder, const std::string& key);

}  // namespace engine::Preferences
