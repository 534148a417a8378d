/*
 * Checks local time against UTC around changes to and from summer time, and the report that Clock
 * gives when it jumps. Both tests work on the same Clock, so each sets it first and ends with
 * Clock::Restart.
 */
#include <gtest/gtest.h>

#include "tests/summer_time.h"

namespace {

using namespace std::chrono_literals;

DateTime Read(const char* text, DateTime::Zone zone) { return DateTime::Parse(text, "yyyy-MM-dd HH:mm", zone).value(); }

TEST(Clock, DatesKnowSummerTime) {
  // Each row holds a local time, its UTC and the local time that comes back. 02:30 on 29 March is
  // skipped in Berlin: read as winter time it is 01:30 UTC and returns as 03:30. 02:30 on 25
  // October comes twice, and the first, still in summer time, is taken.
  const struct {
    const char *Country, *Local, *Utc, *Back;
  } cases[] = {{SummerTime::Berlin, "2026-03-29 01:59", "2026-03-29 00:59", "2026-03-29 01:59"},
               {SummerTime::Berlin, "2026-03-29 02:30", "2026-03-29 01:30", "2026-03-29 03:30"},
               {SummerTime::Berlin, "2026-03-29 03:00", "2026-03-29 01:00", "2026-03-29 03:00"},
               {SummerTime::Berlin, "2026-07-01 00:00", "2026-06-30 22:00", "2026-07-01 00:00"},
               {SummerTime::Berlin, "2026-10-25 02:30", "2026-10-25 00:30", "2026-10-25 02:30"},
               {SummerTime::Berlin, "2026-10-25 03:00", "2026-10-25 02:00", "2026-10-25 03:00"},
               {SummerTime::Cairo, "2026-04-24 00:00", "2026-04-23 22:00", "2026-04-24 01:00"},
               {SummerTime::Cairo, "2026-04-25 00:00", "2026-04-24 21:00", "2026-04-25 00:00"}};
  Clock::Set(DateTime::Of(2026, 1, 1), Clock::SystemZone);
  for (auto& date : cases) {
    SummerTime country(date.Country);
    auto utc = Read(date.Local, DateTime::Local).ToUtc();
    EXPECT_EQ(utc, Read(date.Utc, DateTime::Utc)) << date.Local;
    EXPECT_EQ(utc.ToLocal(), Read(date.Back, DateTime::Local)) << date.Local;
  }
  Clock::Restart();
}

TEST(Clock, FollowsTheSystemAndReportsJumps) {
  Listener ear;
  std::vector<TimeSpan> jumps;
  ear.Listen(Clock::OnJumped, [&](TimeSpan jump) { jumps.push_back(jump); });
  auto evening = DateTime::Of(2026, 1, 1, 22, 0, 0, DateTime::Utc);
  Clock::Set(evening, 0h);
  Clock::Advance(1);
  // Forgets any jump that setting the clock may have reported.
  jumps.clear();

  Clock::Advance(60);
  EXPECT_TRUE(jumps.empty());
  // An hour back is a jump, while the 60 seconds of Advance above were not.
  Clock::Pass(-3600);
  Clock::Advance(1);
  EXPECT_EQ(jumps, std::vector<TimeSpan>{-1h});

  Clock::FollowSystem();  // as if the computer had slept since that evening
  Clock::Advance(1);
  auto system = std::chrono::system_clock::now().time_since_epoch();
  auto passed = Clock::UtcNow() - DateTime::Of(1970, 1, 1, 0, 0, 0, DateTime::Utc) - system;
  EXPECT_LT(std::chrono::abs(passed), 10s);
  EXPECT_EQ(jumps.size(), 2);
  Clock::Restart();
}

}  // namespace
