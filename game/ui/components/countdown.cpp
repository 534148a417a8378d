#include "game/ui/components/countdown.h"

#include "game/foundation/date_time_util.h"
#include "game/server/backend_manager.h"

FIELDS(Countdown, Until, Unit, Value)

std::string Countdown::TextOf(int64_t seconds, DurationUnit unit) {
  using enum DurationUnit;
  constexpr int64_t minute = 60, hour = 60 * minute, day = 24 * hour;
  seconds = std::max<int64_t>(seconds, 0);
  if (unit == Two && seconds == 0) return "";
  bool hasDays = seconds >= day, hasHours = seconds >= hour;
  auto term = unit == Two               ? (hasDays    ? "TimerFormat_DH"
                                           : hasHours ? "TimerFormat_HM"
                                                      : "TimerFormat_MS")
              : unit == One && hasDays  ? "TimerFormat_D"
              : unit == One && hasHours ? "TimerFormat_HOUR"
              : unit == DHMS            ? "BreifTimer_DHMS"
              : unit == HMS             ? "BreifTimer_HMS"
                                        : "BreifTimer_MS";
  // Digits have two places, but for the hours and minutes that may grow beyond their unit.
  bool isDigits = unit != Two && !(unit == One && hasHours);
  auto text = [=](int64_t number) { return fmt::format("{:0{}}", number, isDigits ? 2 : 1); };
  return Localization::Fill(Localization::Text(fmt::format("Utilities/{}", term)),
                            {{"DAY", text(seconds / day)},
                             {"HOUR", unit == HMS ? std::to_string(seconds / hour) : text(seconds % day / hour)},
                             {"MINUTE", text(unit == MS ? seconds / minute : seconds % hour / minute)},
                             {"SECOND", text(seconds % minute)}});
}

void Countdown::Enabled() {
  EverySecond([this] { Changed(); });
}
void Countdown::Changed() {
  bool isRunning = Until.Ticks > 0;
  auto left = isRunning ? DateTimeUtil::WholeSeconds(Until - BackendManager::DateTimeUtcNow()) : 0;
  Value.Set(isRunning ? TextOf(left, Unit) : "");
}
