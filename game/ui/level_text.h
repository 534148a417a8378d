#pragma once

inline std::string LevelTextOf(int level) { return fmt::format("Lv.{}", level); }
