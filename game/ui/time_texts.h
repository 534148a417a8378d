#pragma once

std::string DateAndTimeOf(DateTime moment);  // "2026-12-27 14:05", by the player's clock

// How long something lasts, in the player's language.
std::string TwoUnitsOf(TimeSpan time);     // the two largest: "02d 05h"
std::string DaysOrHoursOf(TimeSpan time);  // whole days; hours on the last day
