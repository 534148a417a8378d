#pragma once

// What the one who runs the tests asks for, as in `SEED=7 ./check 'RandomTouches*'`.
inline int SettingOr(const char* name, int usual) {
  auto value = std::getenv(name);
  return value ? std::stoi(value) : usual;
}
