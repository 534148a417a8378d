#pragma once

#include <ctime>

#include "engine/core/device_clock.h"

// Puts the machine in a country with summer time, and so also players whose zone is Clock::SystemZone.
struct SummerTime {
  static constexpr auto Berlin = "CET-1CEST,M3.5.0,M10.5.0/3";
  static constexpr auto Cairo = "EET-2EEST,M4.5.5/0,M10.5.4/24";  // the clocks change at midnight

  explicit SummerTime(const char* country) { SetZone(country); }
  ~SummerTime() { SetZone(nullptr); }

  static void SetZone(const char* rules) {
    if (rules)
      setenv("TZ", rules, 1);
    else
      unsetenv("TZ");
    tzset();
  }
};
