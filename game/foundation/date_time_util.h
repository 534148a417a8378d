#pragma once

// Calendar functions, stored dates and the texts of countdowns. A time without a zone is taken as UTC when converted to
// local time, and as local time when converted to UTC.
namespace DateTimeUtil {

namespace Constant {
inline constexpr int HoursPerDay = 24, MinutesPerDay = 1440, MinutesPerHour = 60;
inline constexpr int SecondsPerDay = 86400, SecondsPerHour = 3600, SecondsPerMinute = 60;
inline constexpr std::chrono::days PaidMonth{30};  // for monthly products and limits of the shop
}  // namespace Constant

namespace DateTimeFormat {
inline const std::string yyyyMMdd = "yyyyMMdd", yyyyMMddHH = "yyyyMMddHH", yyyyMMddHHmm = "yyyyMMddHHmm",
                         yyyyMMddHHmmss = "yyyyMMddHHmmss", yyyyMMddHHmmssfff = "yyyyMMddHHmmssfff";
}  // namespace DateTimeFormat

bool IsSameDay(DateTime date1, DateTime date2);
bool IsSameWeek(DateTime date1, DateTime date2);  // weeks begin on Sunday
bool IsSameMonth(DateTime date1, DateTime date2);
bool IsAfterMonth(DateTime date1, DateTime date2);  // date2 is more than a `PaidMonth` later

int WholeSeconds(TimeSpan span);  // rounded towards zero, and limited to the range of an int
TimeSpan GetRemainingTimeUntilTomorrow(DateTime date);
TimeSpan GetRemainingTimeUntilThisNextWeek(DateTime date);  // until the next Sunday begins
TimeSpan GetRemainingTimeUntilNextMonth(DateTime date);

DateTime ToLocal00AM(DateTime date);  // the start of its local day
DateTime ToLocal00AMInUtc(DateTime date, int daysLater = 0);
int LocalDaysBetween(DateTime earlier, DateTime later);  // the number of midnights between them

// A text that does not match the format throws std::invalid_argument, or returns the default.
DateTime ParseExactUtcString(const std::string& text, const std::string& format);
DateTime ParseExactUtcString(const std::string& text, const std::string& format, DateTime defaultValue);
DateTime ParseExactLocalString(const std::string& text, const std::string& format);
DateTime ParseExactLocalString(const std::string& text, const std::string& format, DateTime defaultValue);
std::optional<DateTime> TryParseExactUtcString(const std::string& text, const std::string& format);
std::optional<DateTime> TryParseExactLocalString(const std::string& text, const std::string& format);
bool CheckIfExactlyFormatted(const std::string& text, const std::string& format);

// These read the common formats: 2024-05-31T09:30:00.123Z, 2024-05-31 09:30, 05/31/2024, 2024-05-31T09:30:00+09:00.
std::optional<DateTime> TryParseUtcString(const std::string& text);
std::optional<DateTime> TryParseLocalString(const std::string& text);

// Each number has at least two digits and is followed by its unit. A negative time gives no text.
std::string ToFormattedTime_ddhhmmss(int64_t timeSec, const std::string& separator, const std::string& dayUnit = "",
                                     const std::string& hourUnit = "", const std::string& minuteUnit = "",
                                     const std::string& secondUnit = "");
std::string ToFormattedTime_ddhhmm(int64_t timeSec, const std::string& separator, const std::string& dayUnit = "",
                                   const std::string& hourUnit = "", const std::string& minuteUnit = "");
std::string ToFormattedTime_hhmmss(int64_t timeSec, const std::string& separator, const std::string& hourUnit = "",
                                   const std::string& minuteUnit = "", const std::string& secondUnit = "");
std::string ToFormattedTime_hhmm(int64_t timeSec, const std::string& separator, const std::string& hourUnit = "",
                                 const std::string& minuteUnit = "");
std::string ToFormattedTime_mmss(int64_t timeSec, const std::string& separator, const std::string& minuteUnit = "",
                                 const std::string& secondUnit = "");
// The two largest units: 01d 01h, 59m 59s.
std::string ToFormattedTime(int64_t timeSec, const std::string& separator, const std::string& dayUnit = "",
                            const std::string& hourUnit = "", const std::string& minuteUnit = "",
                            const std::string& secondUnit = "");

}  // namespace DateTimeUtil
