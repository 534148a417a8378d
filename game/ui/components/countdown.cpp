/*
 * Writes the time until a moment as text and renews it every second. TextOf does the formatting on
 * its own and can be used without a component.
 */
#include "game/ui/components/countdown.h"

#include "game/foundation/date_time_util.h"
#include "game/foundation/server_clock.h"
#include "texts/Utilities.h"

FIELDS(Countdown, Until, Unit, Value)

namespace {
using enum DurationUnit;

// For Two, 90000 seconds use days and hours, 3700 hours and minutes, 59 minutes and seconds. One
// falls through to minutes and seconds below an hour.
std::string PatternOf(DurationUnit unit, bool hasDays, bool hasHours) {
  namespace Patterns = ScriptLocalization::Utilities;
  if (unit == Two && hasDays) return Patterns::TimerFormat_DH();
  if (unit == Two) return hasHours ? Patterns::TimerFormat_HM() : Patterns::TimerFormat_MS();
  if (unit == One && hasHours) return hasDays ? Patterns::TimerFormat_D() : Patterns::TimerFormat_HOUR();
  if (unit == DHMS) return Patterns::BreifTimer_DHMS();
  return unit == HMS ? Patterns::BreifTimer_HMS() : Patterns::BreifTimer_MS();
}
}  // namespace

std::string Countdown::TextOf(int64_t seconds, DurationUnit unit) {
  constexpr int64_t minute = 60, hour = 60 * minute, day = 24 * hour;
  seconds = std::max<int64_t>(seconds, 0);
  // Only this unit goes blank at zero; the others show zeros.
  if (unit == Two && seconds == 0) return "";
  bool hasHours = seconds >= hour;
  // Clock formats are padded to two places, except the hours of HMS, which can exceed a day.
  bool isDigits = unit != Two && !(unit == One && hasHours);
  auto text = [=](int64_t number) { return fmt::format("{:0{}}", number, isDigits ? 2 : 1); };
  return Localization::Fill(
      PatternOf(unit, seconds >= day, hasHours),
      {{LocalizeParams::Day, text(seconds / day)},
       {LocalizeParams::Hour, unit == HMS ? std::to_string(seconds / hour) : text(seconds % day / hour)},
       {LocalizeParams::Minute, text(unit == MS ? seconds / minute : seconds % hour / minute)},
       {LocalizeParams::Second, text(seconds % minute)}});
}

void Countdown::Enabled() {
  EverySecond([this] { Changed(); });
}
void Countdown::Changed() {
  // An unset moment gives empty text, while one that has passed counts as zero seconds left.
  bool isRunning = Until.Ticks > 0;
  auto left = isRunning ? DateTimeUtil::WholeSeconds(ServerClock::TimeUntil(Until)) : 0;
  Value.Set(isRunning ? TextOf(left, Unit) : "");
}
