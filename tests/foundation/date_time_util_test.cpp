/*
 * Checks calendar comparisons, countdowns, text forms and durations against results worked out by
 * hand. The fixture sets the clock to a fixed moment with local time nine hours ahead of UTC, so
 * local and UTC results differ by a known amount on any machine. Its destructor restarts the clock
 * so that later tests do not inherit this.
 */
#include "game/foundation/date_time_util.h"

#include <gtest/gtest.h>

namespace {

using namespace DateTimeUtil;
using namespace std::chrono_literals;

struct DateTimeUtilTest : testing::Test {
  DateTimeUtilTest() { Clock::Set(DateTime::Of(2024, 5, 31, 0, 0, 0, DateTime::Utc), 9h); }
  ~DateTimeUtilTest() override { Clock::Restart(); }
};

TEST_F(DateTimeUtilTest, ComparesCalendarDates) {
  auto newYearsEve = DateTime::Of(2024, 12, 31, 23);  // a Tuesday
  auto newYear = DateTime::Of(2025, 1, 1);
  EXPECT_FALSE(IsSameDay(newYearsEve, newYear));
  EXPECT_FALSE(IsSameMonth(newYearsEve, newYear));
  EXPECT_TRUE(IsSameWeek(newYearsEve, newYear));
  // 5 January 2025 is a Sunday and already belongs to the next week, so weeks begin on Sunday.
  // They may span two years, as the line above shows.
  EXPECT_FALSE(IsSameWeek(newYear, DateTime::Of(2025, 1, 5)));
  EXPECT_FALSE(IsSameWeek(newYear, DateTime::Of(2026, 1, 1)));
  // A month means 30 days here, and exactly 30 days are not yet after it.
  EXPECT_FALSE(IsAfterMonth(newYear, newYear + 30 * 24h));
  EXPECT_TRUE(IsAfterMonth(newYear, newYear + 30 * 24h + 1s));
}

TEST_F(DateTimeUtilTest, CountsDownToTheNextPeriod) {
  auto sunday = DateTime::Of(2024, 12, 29, 10);
  EXPECT_EQ(GetRemainingTimeUntilTomorrow(sunday), 14h);
  // From Sunday at 10:00 it is 14 hours to midnight and six more days to the next Sunday.
  EXPECT_EQ(GetRemainingTimeUntilThisNextWeek(sunday), 6 * 24h + 14h);
  EXPECT_EQ(GetRemainingTimeUntilNextMonth(sunday), 2 * 24h + 14h);
}

TEST_F(DateTimeUtilTest, FindsLocalMidnight) {
  auto evening = DateTime::Of(2024, 5, 31, 16, 0, 0, DateTime::Utc);  // 1:00 on the next day
  EXPECT_EQ(ToLocal00AM(evening), DateTime::Of(2024, 6, 1));
  // Local midnight on 1 June is 15:00 UTC on the day before.
  EXPECT_EQ(ToLocal00AMInUtc(evening), DateTime::Of(2024, 5, 31, 15));
}

TEST_F(DateTimeUtilTest, ReadsExactForms) {
  auto& form = DateTimeFormat::yyyyMMddHHmm;
  auto date = ParseExactUtcString("202405310930", form);
  EXPECT_EQ(date, DateTime::Of(2024, 5, 31, 9, 30));
  EXPECT_EQ(date.Kind, DateTime::Utc);
  EXPECT_EQ(ParseExactLocalString("202405310930", form).ToUtc(), DateTime::Of(2024, 5, 31, 0, 30));
  EXPECT_THROW(ParseExactUtcString("2024-05-31", form), std::invalid_argument);
  // An empty text gives the fallback, while a text in another form throws.
  EXPECT_EQ(ParseExactUtcString("", form, date), date);
  EXPECT_FALSE(TryParseExactUtcString("202413310930", form));
  EXPECT_TRUE(CheckIfExactlyFormatted("20240531", DateTimeFormat::yyyyMMdd));
}

TEST_F(DateTimeUtilTest, ReadsUsualForms) {
  auto morning = DateTime::Of(2024, 5, 31, 9, 30);
  // A text without a zone counts as UTC here, and an offset is taken off: 09:30 at +09:00 is 00:30
  // UTC. The seven decimals are ticks of 100 nanoseconds.
  std::pair<const char*, DateTime> cases[] = {{"2024-05-31T09:30:00.125Z", morning + 125ms},
                                              {"2024-05-31 09:30", morning},
                                              {"5/31/2024 9:30:00", morning},
                                              {"2024-05-31T09:30:00.1234567+09:00", morning - 9h + TimeSpan(1234567)},
                                              {"2024/05/31", DateTime::Of(2024, 5, 31)}};
  for (auto& [text, date] : cases) EXPECT_EQ(TryParseUtcString(text), date) << text;
  for (auto text : {"", "soon", "2024-02-30", "2024-05-31 25:00"}) EXPECT_FALSE(TryParseUtcString(text)) << text;
  // The Z marks UTC, so 00:30 becomes 09:30 local; without a zone the text is taken as local
  // already.
  EXPECT_EQ(TryParseLocalString("2024-05-31T00:30:00Z"), morning);
  EXPECT_EQ(TryParseLocalString("2024-05-31 09:30"), morning);
}

TEST_F(DateTimeUtilTest, ShowsDurations) {
  // 90061 seconds are one day, one hour, one minute and one second. Only the two largest units are
  // shown, and never less than minutes and seconds.
  EXPECT_EQ(ToFormattedTime(90061, " ", "d", "h", "m", "s"), "01d 01h");
  EXPECT_EQ(ToFormattedTime(8640000, " ", "d", "h", "m", "s"), "100d 00h");
  EXPECT_EQ(ToFormattedTime(3600, " ", "d", "h", "m", "s"), "01h 00m");
  EXPECT_EQ(ToFormattedTime(3599, " ", "d", "h", "m", "s"), "59m 59s");
  EXPECT_EQ(ToFormattedTime(0, " ", "d", "h", "m", "s"), "00m 00s");
  EXPECT_EQ(ToFormattedTime_ddhhmmss(90061, ":"), "01:01:01:01");
  EXPECT_EQ(ToFormattedTime_ddhhmm(90061, ":"), "01:01:01");
  // Forms without days let the hours run past 24, and the form without hours lets the minutes
  // reach 60.
  EXPECT_EQ(ToFormattedTime_hhmmss(90000, ":"), "25:00:00");
  EXPECT_EQ(ToFormattedTime_hhmm(90061, ":"), "25:01");
  EXPECT_EQ(ToFormattedTime_mmss(3600, ":"), "60:00");
  EXPECT_EQ(ToFormattedTime(-1, ":"), "");
}

}  // namespace
