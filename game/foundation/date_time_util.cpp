/*
 * Compares calendar days, weeks and months, measures the time left in them, and converts dates and
 * durations from and to text. The calendar boundaries are found in the date's own zone, and the
 * time left is then measured in UTC. Text is read either strictly by a given format or by a
 * pattern that knows several common forms. The duration functions choose the units and leave the
 * splitting to Format.
 */
#include "game/foundation/date_time_util.h"

#include <regex>

namespace DateTimeUtil {

using namespace Constant;

namespace {

// A day on which summer time begins or ends has 23 or 25 hours.
TimeSpan TimeBetween(DateTime start, DateTime end) { return end.ToUtc() - start.ToUtc(); }

// A week begins on the day whose Weekday() is 0.
DateTime StartOfWeek(DateTime date) { return date.Midnight() - std::chrono::days(date.Weekday()); }

DateTime InZone(DateTime date, DateTime::Zone zone) { return zone == DateTime::Utc ? date.ToUtc() : date.ToLocal(); }

std::optional<DateTime> TryParse(const std::string& text, DateTime::Zone zone) {
  // Accepts 2024-3-5, 2024/3/5 and, with the month first, 3/5/2024. Time, seconds, fraction and
  // zone are optional. The code below depends on the group numbers: 1 to 3 or 4 to 6 for the date,
  // 7 to 10 for the time, 11 to 14 for the zone.
  static const std::regex Form(
      R"(\s*(?:(\d{4})[-/](\d\d?)[-/](\d\d?)|(\d\d?)/(\d\d?)/(\d{4})))"
      R"((?:[T ](\d\d?):(\d\d)(?::(\d\d)(?:\.(\d{1,7})\d*)?)?)?\s*(?:(Z|GMT|UTC)|([+-])(\d\d):?(\d\d))?\s*)");
  std::smatch part;
  if (!std::regex_match(text, part, Form)) return std::nullopt;
  // Absent parts count as 0, so a date without a time means midnight.
  auto number = [&](int index) { return part[index].matched ? std::stoi(part[index]) : 0; };
  bool isYearFirst = part[1].matched;
  // Pads the parts to the fixed width of the format: 2024-3-5 7:08 becomes 20240305070800.
  auto digits = fmt::format("{:04}{:02}{:02}{:02}{:02}{:02}", number(isYearFirst ? 1 : 6), number(isYearFirst ? 2 : 4),
                            number(isYearFirst ? 3 : 5), number(7), number(8), number(9));
  // A zone in the text takes precedence over the zone asked for, which then only decides how the
  // result is expressed.
  bool isNamed = part[11].matched || part[12].matched;
  auto date = DateTime::Parse(digits, DateTimeFormat::yyyyMMddHHmmss, isNamed ? DateTime::Utc : zone);
  if (!date) return std::nullopt;
  auto fraction = part[10].str();
  // Filled up to seven digits, so .25 becomes 2500000 ten-millionths of a second.
  if (!fraction.empty()) *date = *date + TimeSpan(std::stoi(fraction.append(7 - fraction.size(), '0')));
  auto offset = std::chrono::hours(number(13)) + std::chrono::minutes(number(14));
  // An offset says how far the text is ahead of UTC, so it is taken off: 10:00+02:00 is 08:00 UTC.
  // Without one, this subtracts zero.
  return InZone(part[12] == "-" ? *date + offset : *date - offset, zone);
}

DateTime ParseExact(const std::string& text, const std::string& format, DateTime::Zone zone) {
  // The strict parsers without a default value throw on a mismatch, unlike the Try versions, which
  // return nothing.
  if (auto date = DateTime::Parse(text, format, zone)) return *date;
  throw std::invalid_argument(fmt::format("\"{}\" is no date of the form {}", text, format));
}

// Name refers to the caller's string, so a Unit must not outlive the call it is made for.
struct Unit {
  int Seconds;
  const std::string& Name;
};

// Units must run from large to small, as each passes its remainder on: 3725 in hours, minutes and
// seconds is 01, 02 and 05. The first is not capped, so in minutes and seconds it is 62 and 05.
// What is left after the last unit is dropped, and a negative time gives an empty text.
std::string Format(int64_t timeSec, const std::string& separator, std::initializer_list<Unit> units) {
  if (timeSec < 0) return "";
  std::string text;
  for (auto& unit : units) {
    text += fmt::format("{}{:02}{}", text.empty() ? "" : separator, timeSec / unit.Seconds, unit.Name);
    timeSec %= unit.Seconds;
  }
  return text;
}

}  // namespace

bool IsSameDay(DateTime date1, DateTime date2) { return date1.Midnight() == date2.Midnight(); }
bool IsSameWeek(DateTime date1, DateTime date2) { return StartOfWeek(date1) == StartOfWeek(date2); }
bool IsSameMonth(DateTime date1, DateTime date2) {
  return date1.Year() == date2.Year() && date1.Month() == date2.Month();
}
// Measures a fixed span, not the calendar. Exactly PaidMonth apart is not yet after.
bool IsAfterMonth(DateTime date1, DateTime date2) { return date2 - date1 > PaidMonth; }

int WholeSeconds(TimeSpan span) {
  // Fractions are cut towards zero, and the clamp keeps long spans within an int.
  return std::clamp<int64_t>(std::chrono::duration_cast<std::chrono::seconds>(span).count(), INT_MIN, INT_MAX);
}
TimeSpan GetRemainingTimeUntilTomorrow(DateTime date) {
  // Exactly at midnight this is the whole day, not zero.
  return TimeBetween(date, date.Midnight() + std::chrono::days(1));
}
TimeSpan GetRemainingTimeUntilThisNextWeek(DateTime date) {
  return TimeBetween(date, StartOfWeek(date) + std::chrono::days(7));
}
TimeSpan GetRemainingTimeUntilNextMonth(DateTime date) {
  bool isDecember = date.Month() == 12;
  // isDecember adds 1 to the year, so December 2024 leads to 1 January 2025.
  auto nextMonth = DateTime::Of(date.Year() + isDecember, isDecember ? 1 : date.Month() + 1, 1, 0, 0, 0, date.Kind);
  return TimeBetween(date, nextMonth);
}

DateTime ToLocal00AM(DateTime date) { return date.ToLocal().Midnight(); }
DateTime ToLocal00AMInUtc(DateTime date, int daysLater) {
  // The days are added in local time and converted afterwards, so that the result is meant as a
  // local midnight even across a clock change.
  return (ToLocal00AM(date) + std::chrono::days(daysLater)).ToUtc();
}

int LocalDaysBetween(DateTime earlier, DateTime later) {
  // Counts midnights, not elapsed time: from 23:59 to 00:01 is one day. Rounding lets a difference
  // of 23 or 25 hours count as one day too. The result is negative if the dates are swapped.
  return static_cast<int>(std::chrono::round<std::chrono::days>(ToLocal00AM(later) - ToLocal00AM(earlier)).count());
}

DateTime ParseExactUtcString(const std::string& text, const std::string& format) {
  return ParseExact(text, format, DateTime::Utc);
}
DateTime ParseExactUtcString(const std::string& text, const std::string& format, DateTime defaultValue) {
  // The default is converted to UTC to match a parsed date, while the local version returns its
  // default unchanged.
  return TryParseExactUtcString(text, format).value_or(defaultValue.ToUtc());
}
DateTime ParseExactLocalString(const std::string& text, const std::string& format) {
  return ParseExact(text, format, DateTime::Local);
}
DateTime ParseExactLocalString(const std::string& text, const std::string& format, DateTime defaultValue) {
  return TryParseExactLocalString(text, format).value_or(defaultValue);
}
std::optional<DateTime> TryParseExactUtcString(const std::string& text, const std::string& format) {
  return DateTime::Parse(text, format, DateTime::Utc);
}
std::optional<DateTime> TryParseExactLocalString(const std::string& text, const std::string& format) {
  return DateTime::Parse(text, format, DateTime::Local);
}
bool CheckIfExactlyFormatted(const std::string& text, const std::string& format) {
  // Only success matters here, so no zone is given.
  return DateTime::Parse(text, format, DateTime::None).has_value();
}
std::optional<DateTime> TryParseUtcString(const std::string& text) { return TryParse(text, DateTime::Utc); }
std::optional<DateTime> TryParseLocalString(const std::string& text) { return TryParse(text, DateTime::Local); }

std::string ToFormattedTime_ddhhmmss(int64_t timeSec, const std::string& separator, const std::string& dayUnit,
                                     const std::string& hourUnit, const std::string& minuteUnit,
                                     const std::string& secondUnit) {
  return Format(
      timeSec, separator,
      {{SecondsPerDay, dayUnit}, {SecondsPerHour, hourUnit}, {SecondsPerMinute, minuteUnit}, {1, secondUnit}});
}
std::string ToFormattedTime_ddhhmm(int64_t timeSec, const std::string& separator, const std::string& dayUnit,
                                   const std::string& hourUnit, const std::string& minuteUnit) {
  return Format(timeSec, separator,
                {{SecondsPerDay, dayUnit}, {SecondsPerHour, hourUnit}, {SecondsPerMinute, minuteUnit}});
}
std::string ToFormattedTime_hhmmss(int64_t timeSec, const std::string& separator, const std::string& hourUnit,
                                   const std::string& minuteUnit, const std::string& secondUnit) {
  return Format(timeSec, separator, {{SecondsPerHour, hourUnit}, {SecondsPerMinute, minuteUnit}, {1, secondUnit}});
}
std::string ToFormattedTime_hhmm(int64_t timeSec, const std::string& separator, const std::string& hourUnit,
                                 const std::string& minuteUnit) {
  return Format(timeSec, separator, {{SecondsPerHour, hourUnit}, {SecondsPerMinute, minuteUnit}});
}
std::string ToFormattedTime_mmss(int64_t timeSec, const std::string& separator, const std::string& minuteUnit,
                                 const std::string& secondUnit) {
  return Format(timeSec, separator, {{SecondsPerMinute, minuteUnit}, {1, secondUnit}});
}
std::string ToFormattedTime(int64_t timeSec, const std::string& separator, const std::string& dayUnit,
                            const std::string& hourUnit, const std::string& minuteUnit, const std::string& secondUnit) {
  // Shows the two largest units that fit: 90000 seconds give 01 day and 01 hour, 3725 give 01 hour
  // and 02 minutes, 65 give 01 minute and 05 seconds. Negative times fall through to the last line
  // and come back empty.
  if (timeSec >= SecondsPerDay)
    return Format(timeSec, separator, {{SecondsPerDay, dayUnit}, {SecondsPerHour, hourUnit}});
  if (timeSec >= SecondsPerHour) return ToFormattedTime_hhmm(timeSec, separator, hourUnit, minuteUnit);
  return ToFormattedTime_mmss(timeSec, separator, minuteUnit, secondUnit);
}

}  // namespace DateTimeUtil
