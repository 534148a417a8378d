#pragma once

// A number from the environment, as in `SEED=7 ./check 'RandomTouches*'`.
inline int SettingOr(const char* name, int usual) {
  auto value = std::getenv(name);
  return value ? std::stoi(value) : usual;
}
