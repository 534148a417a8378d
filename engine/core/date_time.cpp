/*
 * Does calendar arithmetic on a plain count of ticks. Dates go through std::chrono's day count,
 * while times of day come from division and remainder. Parse and Text walk a pattern with the same
 * table of parts, and ToUtc and ToLocal ask Clock::ZoneAt for the offset. Every shift in time goes
 * through Shifted, which keeps the result in range.
 */
#include <ostream>

#include "engine/core/device_clock.h"

namespace engine {
namespace {
constexpr int64_t TicksPerSecond = 10'000'000, TicksPerDay = 86400 * TicksPerSecond;
// Day 0 is 1 January of year 1. Years 1 to 9999 have 3652059 days, so LastTick is the last tick of
// 9999.
constexpr int64_t DaysTo1970 = 719162, LastTick = 3652059 * TicksPerDay - 1;

std::chrono::year_month_day DateOf(int64_t ticks) {
  return std::chrono::sys_days(std::chrono::days(ticks / TicksPerDay - DaysTo1970));
}

DateTime Shifted(const DateTime& time, TimeSpan span, DateTime::Zone kind) {
  // A result before year 1 becomes 0, which then reads as "never".
  return {std::clamp(time.Ticks + span.count(), int64_t{0}, LastTick), kind};
}

// The parts of a pattern, and how many digits each has.
struct Part {
  std::string_view Letters;
  int Least, Most;
};
// The order must match the values arrays in Parse and Text, which are indexed by a part's place
// here. Case tells months (MM) from minutes (mm).
constexpr Part Parts[] = {{"yyyy", 1, 9999}, {"MM", 1, 12}, {"dd", 1, 31},  {"HH", 0, 23},
                          {"mm", 0, 59},     {"ss", 0, 59}, {"fff", 0, 999}};
}  // namespace

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second, Zone kind) {
  using namespace std::chrono;
  auto days = sys_days(std::chrono::year(year) / month / day).time_since_epoch().count() + DaysTo1970;
  // Nothing is checked here: an hour of 24 runs into the next day. Parse checks its parts before
  // it calls this.
  return {days * TicksPerDay + (hour * 3600 + minute * 60 + second) * TicksPerSecond, kind};
}

std::optional<DateTime> DateTime::Parse(const std::string& text, const std::string& pattern, Zone kind) {
  // Parts that the pattern lacks keep these values: "HH:mm" gives a time on the first day of year
  // 1.
  int values[std::size(Parts)] = {1, 1, 1};
  size_t at = 0;
  for (size_t i = 0; i < pattern.size();) {
    auto part = std::ranges::find_if(
        Parts, [&](auto& part) { return pattern.compare(i, part.Letters.size(), part.Letters) == 0; });
    if (part == std::end(Parts)) {
      if (at >= text.size() || text[at++] != pattern[i++]) return {};
      continue;
    }
    auto digits = text.substr(std::min(at, text.size()), part->Letters.size());
    // A part takes exactly as many digits as it has letters, so "7" does not fit "dd". Checking
    // for digits first also keeps signs and spaces away from stoi, which would accept them.
    if (digits.size() != part->Letters.size() || digits.find_first_not_of("0123456789") != std::string::npos) return {};
    int value = std::stoi(digits);
    if (value < part->Least || value > part->Most) return {};
    values[part - Parts] = value;
    at += digits.size();
    i += digits.size();
  }
  auto [year, month, day, hour, minute, second, thousandths] = values;
  // Text left over at the end is an error. The table allows 31 days in any month, so 30 February
  // is only caught here.
  if (at != text.size() || !(std::chrono::year(year) / month / day).ok()) return {};
  return Of(year, month, day, hour, minute, second, kind) + std::chrono::milliseconds(thousandths);
}

std::string DateTime::Text(const std::string& pattern) const {
  int values[] = {Year(), Month(), Day(), Hour(), Minute(), Second(), static_cast<int>(Ticks / 10'000 % 1000)};
  std::string text;
  for (size_t i = 0; i < pattern.size();) {
    auto part = std::ranges::find_if(
        Parts, [&](auto& part) { return pattern.compare(i, part.Letters.size(), part.Letters) == 0; });
    if (part == std::end(Parts)) {
      text += pattern[i++];
      continue;
    }
    text += fmt::format("{:0{}}", values[part - Parts], part->Letters.size());
    i += part->Letters.size();
  }
  return text;
}

// When summer time ends, an hour comes twice: the first one counts. A time in the hour that is skipped in spring moves
// to the next hour.
DateTime DateTime::ToUtc() const {
  // A time without a kind counts as local here, but as UTC in ToLocal.
  if (Kind == Utc) return *this;
  constexpr std::chrono::days near(1);  // a change of summer time
  // Tries the offsets of a day earlier and a day later. If they are +2 and +1 hours, 02:30 in the
  // repeated hour gives 00:30 UTC from the first, which is kept. In spring, with +1 and +2, a
  // skipped 02:30 fits neither; the first gives 01:30 UTC, which is 03:30 local.
  auto before = Shifted(*this, -Clock::ZoneAt(*this - near), Utc);
  auto after = Shifted(*this, -Clock::ZoneAt(*this + near), Utc);
  auto isThisTime = [this](const DateTime& utc) { return utc.ToLocal() == *this; };
  return isThisTime(before) || !isThisTime(after) ? before : after;
}
DateTime DateTime::ToLocal() const { return Kind == Local ? *this : Shifted(*this, Clock::ZoneAt(*this), Local); }
DateTime DateTime::Midnight() const { return {Ticks - Ticks % TicksPerDay, Kind}; }
DateTime DateTime::operator+(TimeSpan span) const { return Shifted(*this, span, Kind); }

int DateTime::Year() const { return static_cast<int>(DateOf(Ticks).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(DateOf(Ticks).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(DateOf(Ticks).day())); }
int DateTime::Hour() const { return static_cast<int>(Ticks / (3600 * TicksPerSecond) % 24); }
int DateTime::Minute() const { return static_cast<int>(Ticks / (60 * TicksPerSecond) % 60); }
int DateTime::Second() const { return static_cast<int>(Ticks / TicksPerSecond % 60); }
// Day 0 was a Monday, hence the 1.
int DateTime::Weekday() const { return static_cast<int>((Ticks / TicksPerDay + 1) % 7); }

void PrintTo(const DateTime& time, std::ostream* out) {
  *out << (time.IsNever() ? "never" : time.Text("yyyy-MM-dd HH:mm:ss.fff"));
}

}  // namespace engine
