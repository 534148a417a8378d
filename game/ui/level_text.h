#pragma once

inline std::string LevelTextOf(int level) { return fmt::format("Lv.{}", level); }

// The player's level, in two lines.
inline std::string LevelBadgeOf(int level) { return fmt::format("<size=50%>LV</size><color=#000000>\n{}", level); }
