#pragma once

inline std::string LevelText(int level) { return fmt::format("Lv.{}", level); }
