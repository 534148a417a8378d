/*
 * Checks that timers, daily resets and purchases survive a device clock that jumps, is wrong or
 * changes to summer time. The tests move the clock with the game open, or close the game and
 * return at another time, and can set the server's clock apart from the device's. Game time then
 * has to follow the server, and a day may be neither lost nor counted twice. Most tests go through
 * Begin, which also starts the count of daily resets.
 */
#include <gtest/gtest.h>

#include "game/data/tables/manager_id.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/server_clock.h"
#include "game/logic/attendance_logic.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/photo_logic.h"
#include "game/logic/time_manager.h"
#include "game/save/models/attendance_data_model.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/models/pass_data_model.h"
#include "game/save/models/post_data_model.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/models/time_data_model.h"
#include "tests/late_game.h"
#include "tests/summer_time.h"
#include "tests/wealth.h"
#include "texts/Backend.h"

namespace {

using namespace std::chrono_literals;

constexpr int Cafe = 1;
const auto ColdBrewKey = TimeDataModel::TimerKey::OfflineReward + std::to_string(Cafe);

class GameClockTest : public testing::Test {
 protected:
  // The gap is kept by GameServer and not by the fixture, so it would reach into the next test.
  ~GameClockTest() override { GameServer::SetClockGap({}); }

  void Begin() {
    Game.Begin({.Fame = 1050, .Towers = 3});
    CountMornings();
  }
  // Listens to the present TimeManager from here on, so resets during the start are not counted.
  void CountMornings() {
    _mornings = 0;
    _ear.Listen(TimeManager::Instance()->OnDailyReset, [this] { _mornings++; });
  }
  int Mornings() const { return _mornings; }

  // Moves the clock with the game open, but without running a frame.
  void MoveDeviceClock(TimeSpan span) {
    Clock::Pass(std::chrono::duration<double>(span).count());
    // Gives the game eight frames to notice the jump and to react to it.
    Game.RunSeconds(2, 0.25);
  }

  LateGame Game;

 private:
  Listener _ear;
  int _mornings = 0;
};

TEST_F(GameClockTest, AfterANightAsleepItIsMorning) {
  Begin();
  MoveDeviceClock(12h);
  // The timer restarts between the two jumps, so the last nine hours alone have to fill the cold
  // brew.
  Saved::Times()->SaveTimerNow(ColdBrewKey);
  EXPECT_EQ(Mornings(), 0);
  MoveDeviceClock(9h);
  EXPECT_EQ(Mornings(), 1);
  EXPECT_TRUE(GameLogic::GetDutchTowerLogic(Cafe).IsDutchFull());
  EXPECT_LT(std::chrono::abs(ServerClock::DateTimeUtcNow() - Clock::UtcNow()), 1s);
}

TEST_F(GameClockTest, TimersRunOnAfterAFastClockIsCorrected) {
  Begin();
  MoveDeviceClock(5h);
  auto& coldBrew = GameLogic::GetDutchTowerLogic(Cafe);
  auto photo = [] {
    return Saved::Times()->CountDownTimeModelDict.Find(PhotoLogic::GetPhotoRewardTimerKey(Cafe))->GetRemainSeconds();
  };
  Saved::Times()->SaveTimerNow(ColdBrewKey);
  GameLogic::Photo().ResetPhotoRewardTimer(Cafe);
  Saved::Managers()->SetManagerSkillCoolTime(ManagerId::Crumb, 600);
  int wait = photo();
  Game.RunSeconds(1);
  auto stamp = Saved::Times()->SavedAtTime();

  // The timers were stamped five hours ahead, so they now lie in the future. In the frames that
  // follow, the elapsed time must not turn negative, not even before the game has noticed the
  // correction.
  Clock::Pass(-5 * 3600);
  for (int frame = 0; frame < 60; frame++) {
    Game.RunSeconds(0.05, 0.05);
    EXPECT_GE(coldBrew.ElapsedMinute(), 0);
  }
  Game.Run(10);
  // Ten minutes of play count as ten minutes, without the five hours in either direction. The
  // skill's 600 seconds are used up, and the photo timer has lost as much or stands at zero.
  EXPECT_EQ(coldBrew.ElapsedMinute(), 10);
  EXPECT_NEAR(photo(), std::max(wait - 600, 0), 5);
  EXPECT_NEAR(Saved::Managers()->GetManagerSkillCoolTime(ManagerId::Crumb), 0, 5);
  EXPECT_EQ(Mornings(), 0);

  Saved::Resources()->AddCash(777, ItemChangeReason::NotDefined, "");
  int cash = Cash();
  Game.RunSeconds(1);
  // The new save has to count as later than the one from the fast clock, although the clock now
  // shows an earlier time. Otherwise the restart could load the old one and lose the cash.
  EXPECT_GT(Saved::Times()->SavedAtTime(), stamp);
  Game.Restart(1min);
  EXPECT_EQ(Cash(), cash) << "the save from the wrong time is not preferred";
}

TEST_F(GameClockTest, TheServersTimeOverridesTheDevicesClock) {
  Begin();
  auto before = ServerClock::DateTimeUtcNow();
  // The gap is relative to the device, so five minutes back cancel the five minutes that the
  // device then moves ahead. The same holds for the extra day below.
  GameServer::SetClockGap(-5min);
  MoveDeviceClock(5min);
  EXPECT_LT(ServerClock::DateTimeUtcNow() - before, 5s);
  GameServer::SetClockGap(-5min - 24h);
  MoveDeviceClock(24h);
  EXPECT_EQ(Mornings(), 0) << "not even while the server is asked";
  Game.Expect("Confirm/Title", ScriptLocalization::Backend::Adjust_Time());
}

TEST_F(GameClockTest, AWrongClockIsIgnoredEvenIfAnOlderAnswerComesFirst) {
  Begin();
  auto before = ServerClock::DateTimeUtcNow();
  // The first request is sent before the clock jumps and its answer is held up, so it arrives when
  // the device already shows another day. Game time must not jump in any frame until then or
  // after.
  Faults::Delay(2);
  Program::OnPaused.Raise(true);
  Program::OnPaused.Raise(false);  // asks the server for the time
  GameServer::SetClockGap(-24h);
  Clock::Pass(24 * 3600);
  for (int frame = 0; frame < 100; frame++) {
    Game.RunSeconds(0.05, 0.05);
    ASSERT_LT(ServerClock::DateTimeUtcNow() - before, 1min) << frame;
  }
}

// An empty battery resets the clock to the year 2000, and a player can set it a month ahead.
TEST_F(GameClockTest, AVisitWithAWrongClockKeepsAllPurchases) {
  Begin();
  auto gemPosts = [] {
    return std::ranges::count_if(Saved::Posts()->Posts, [](auto& post) { return post->Id.starts_with("DAILY_GEM"); });
  };
  Saved::Shop()->AddPurchaseCount(ProductId::DailyGem);
  Saved::Shop()->PurchaseModelDict.Find(ProductId::DailyGem)->SetStorageGrantDateAsNow();
  Saved::Times()->ExtendCountDownTimer(TimeDataModel::TimerKey::Barista, 7 * 24h);
  auto today = Clock::UtcNow();
  for (auto days : {-26 * 365, 31}) {
    SCOPED_TRACE(days);
    TimeSpan wrong = std::chrono::days(days);
    // ComeBack takes a span and not a time, so the present time is subtracted from the target. The
    // first visit has the wrong clock, and the two after it are one day apart on the right one.
    Game.ComeBack(today + wrong - Clock::UtcNow());
    Game.ComeBack((today = today + 24h) - Clock::UtcNow());
    EXPECT_TRUE(Saved::Shop()->IsPurchased(ProductId::DailyGem));
    auto before = gemPosts();
    Game.ComeBack((today = today + 24h) - Clock::UtcNow());
    EXPECT_EQ(gemPosts(), before + 1) << "the gems of the next day";
  }
  auto barista = Saved::Times()->CountDownTimeModelDict.Find(TimeDataModel::TimerKey::Barista);
  ASSERT_TRUE(barista);
  auto left = std::chrono::seconds(barista->GetRemainSeconds());  // hired for seven days, of which four are over
  EXPECT_GT(left, 3 * 24h - 10min);
  EXPECT_LT(left, 4 * 24h + 10min) << "a clock that was ahead may have taken a day";
}

TEST_F(GameClockTest, CorrectingTheClockWhileTheGameLoadsKeepsAllPurchases) {
  constexpr auto behind = 31 * 24h;
  Begin();
  Saved::Shop()->AddPurchaseCount(ProductId::DailyGem);
  Saved::Shop()->PurchaseModelDict.Find(ProductId::DailyGem)->SetStorageGrantDateAsNow();
  Game.RunSeconds(1);
  auto bought = Saved::Shop()->GetStorageGrantDate(ProductId::DailyGem);
  // A negative span sets the clock back 31 days for the start. It is put right once the logic is
  // initialised but home is not yet reached, so the loading itself sees both times.
  Game.Boot(-behind);
  Game.RunUntil(&GameLogic::IsInitialized);
  MoveDeviceClock(behind + 1h);
  Game.ReachHome();
  EXPECT_TRUE(Saved::Shop()->IsPurchased(ProductId::DailyGem));
  // The date of the last grant has to be the one from the purchase. A start with the wrong clock
  // must not replace it.
  EXPECT_LT(std::chrono::abs(Saved::Shop()->GetStorageGrantDate(ProductId::DailyGem) - bought), 1min);
}

// This includes the nights in which the clocks change, with the game open or closed.
TEST_F(GameClockTest, SummerTimeSkipsAndRepeatsNoDay) {
  SummerTime country(SummerTime::Berlin);
  Game.Zone = Clock::SystemZone;
  Begin();
  // The day of the change has 23 hours in March and 25 in October. The visit at 0:30 after the
  // short day comes less than 24 hours after the previous midnight and is still a new day. Those
  // at 23:30 and 23:50 on the long day come more than 24 hours after midnight and are not.
  const struct {
    int Month, Day, Hour, Minute;
    bool StaysOpen;
    int Run;  // days in a row
    bool IsNewDay = true;
  } visits[] = {{3, 28, 23, 30, false, 1},         {3, 29, 10, 0, true, 2},  {3, 30, 0, 30, false, 3},
                {10, 24, 0, 30, false, 1},         {10, 25, 10, 0, true, 2}, {10, 25, 23, 30, true, 2, false},
                {10, 25, 23, 50, false, 2, false}, {10, 26, 0, 10, true, 3}};
  auto gemPosts = [] {
    return std::ranges::count_if(Saved::Posts()->Posts, [](auto& post) { return post->Id.starts_with("DAILY_GEM"); });
  };
  auto pass = [] { return Saved::Passes()->CafePassModelDict.Find(Cafe); };
  Saved::Shop()->AddPurchaseCount(ProductId::DailyGem);
  // Marks the gems as granted just now, so that the next ones are due with a new day.
  Saved::Times()->SaveTimerNow(TimeDataModel::TimerKey::DailyGemLastGrantedTime);

  for (auto& visit : visits) {
    SCOPED_TRACE(fmt::format("{}/{} {}:{}", visit.Month, visit.Day, visit.Hour, visit.Minute));
    GameLogic::Attendance().GrantRewardForConsecutiveAttendanceCompletion();  // if it is due
    // Uses up things that a daily reset sets back to zero. After the visit the counters show
    // whether the reset came, and on a repeated day they must keep their values.
    Saved::Shop()->AddPurchaseCount(ProductId::FreeGem);
    pass()->AddPurchaseExpCount(1);
    auto postsBefore = gemPosts();
    // The table holds local times, and the conversion to UTC takes the hour of summer time into
    // account.
    auto arrival = DateTime::Of(2026, visit.Month, visit.Day, visit.Hour, visit.Minute, 0, DateTime::Local).ToUtc();
    if (visit.StaysOpen)
      MoveDeviceClock(arrival - Clock::UtcNow());
    else
      Game.ComeBack(arrival - Clock::UtcNow());

    EXPECT_EQ(Clock::LocalNow().Hour(), visit.Hour);
    EXPECT_EQ(Saved::Attendance()->ConsecutiveAttendanceCountOfThisTerm, visit.Run);
    // The flag counts as 1 or 0, so a new day brings exactly one post and a repeated one brings
    // none.
    EXPECT_EQ(gemPosts() - postsBefore, visit.IsNewDay);
    EXPECT_EQ(Saved::Shop()->GetPurchaseCount(ProductId::FreeGem) == 0, visit.IsNewDay);
    EXPECT_EQ(pass()->PurchaseExpCount == 0, visit.IsNewDay);
  }
}

}  // namespace
