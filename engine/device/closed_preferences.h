#pragma once

namespace engine::Preferences {

// Reads a preference from a folder that another program may be using, or that is read-only. Empty if it cannot be read.
std::string TextIn(const std::string& folder, const std::string& key);

}  // namespace engine::Preferences
