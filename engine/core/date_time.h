#pragma once

namespace engine {

// A point in time, in ticks of 100 nanoseconds since year 1. The earliest date means "never".
struct DateTime {
  enum Zone { None, Utc, Local };
  int64_t Ticks = 0;
  Zone Kind = None;

  static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, Zone kind = None);
  // Patterns consist of yyyy MM dd HH mm ss fff. All other characters stand for themselves.
  static std::optional<DateTime> Parse(const std::string& text, const std::string& pattern, Zone kind);
  std::string Text(const std::string& pattern) const;

  // Other points in time. Conversions stay within the years 1 to 9999.
  DateTime ToUtc() const;
  DateTime ToLocal() const;
  DateTime Midnight() const;
  DateTime operator+(TimeSpan span) const;
  DateTime operator-(TimeSpan span) const { return *this + -span; }
  TimeSpan operator-(const DateTime& other) const { return TimeSpan(Ticks - other.Ticks); }

  // Its parts.
  int Year() const;
  int Month() const;
  int Day() const;
  int Hour() const;
  int Minute() const;
  int Second() const;
  int Weekday() const;  // Sunday is 0
  bool IsNever() const { return Ticks == 0; }

  bool operator==(const DateTime& other) const { return Ticks == other.Ticks; }
  auto operator<=>(const DateTime& other) const { return Ticks <=> other.Ticks; }
};

void PrintTo(const DateTime& time, std::ostream* out);  // so that a failed test shows the date

}  // namespace engine
