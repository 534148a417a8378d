/*
 * Turns moments and durations into display text, with words and patterns taken from the
 * localization.
 */
#include "game/ui/time_texts.h"

#include "game/foundation/date_time_util.h"
#include "texts/Utilities.h"

namespace Units = ScriptLocalization::Utilities;

std::string DateAndTimeOf(DateTime moment) { return moment.ToLocal().Text("yyyy-MM-dd HH:mm"); }

std::string TwoUnitsOf(TimeSpan time) {
  return DateTimeUtil::ToFormattedTime(DateTimeUtil::WholeSeconds(time), " ", Units::Day_Digit(), Units::Hour_Digit(),
                                       Units::Minute_Digit(), Units::Second_Digit());
}

std::string DaysOrHoursOf(TimeSpan time) {
  // Rounds down: 47 hours count as 1 day, and 23 hours 59 minutes as 0, which leads on to the
  // hours.
  auto days = std::chrono::floor<std::chrono::days>(time).count();
  if (days >= 1) return Localization::Fill(Units::TimerFormat_DAY(), {{LocalizeParams::Day, std::to_string(days)}});
  // 90 minutes give 1 here, and less than an hour gives 0.
  auto hours = std::chrono::floor<std::chrono::hours>(time).count();
  return Localization::Fill(Units::TimerFormat_HOUR(), {{LocalizeParams::Hour, std::to_string(hours)}});
}
