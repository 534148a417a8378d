/*
 * Lets days pass while the game stays open and checks that seasons, offers, mail, mentoring and
 * logins still move on. Sleep does most of the work: it moves the clock at once, runs the game
 * without its server for a while, and then with it. Tests first mark something as done or read, so
 * that finding it open again proves that the new day was noticed.
 */
#include <gtest/gtest.h>

#include "game/logic/attendance_logic.h"
#include "game/logic/shop_logic.h"
#include "game/progression/mentoring/mentoring_logic.h"
#include "game/save/models/attendance_data_model.h"
#include "game/save/models/post_data_model.h"
#include "game/save/save_data_container.h"
#include "game/server/backend_manager.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/mail/post_window_context.h"
#include "game/ui/windows/mentoring/mentoring_window_context.h"
#include "tests/late_game.h"
#include "tests/seasons/season_steps.h"

using namespace std::chrono_literals;
using namespace SeasonSteps;

namespace {

// Players who never close the game, and only let the computer sleep, must get everything that a start would bring.
struct LeftOpenTest : testing::Test {
  static constexpr int DropBy = 10000;
  static constexpr TimeSpan Day = 24h;

  LeftOpenTest() { Game.Begin({.Fame = OpeningFame, .Towers = 3}); }

  // The computer wakes up before its network connection.
  void Sleep(TimeSpan time) {
    // The fault is set before the clock moves, so that the first requests of the new day fail. The
    // game then has 12 seconds with a working server to catch up by itself.
    Faults::Fail("GameServer");
    Clock::Pass(std::chrono::duration<double>(time).count());
    Game.RunSeconds(3, 0.25);
    Faults::Clear();
    Game.RunSeconds(12, 0.25);
  }
  static bool IsAnythingSoldByDate() {
    return std::ranges::any_of(GameLogic::Shop().ShopSellByDateDict,
                               [](auto& sale) { return GameLogic::Shop().IsSellingNowByDate(sale.first); });
  }

  LateGame Game;
};

TEST_F(LeftOpenTest, SeasonsAndDatedOffersStayCurrent) {
  // The days add up: the checks come 1, 7, 14, 21, 34, 48 and 88 days after the start, in
  // different parts of the seasons' turns.
  for (int days : {1, 6, 7, 7, 13, 14, 40}) {
    SCOPED_TRACE(days);
    Sleep(days * Day);
    auto seasons = Seasons().GetValidCurrentSeasonIndexes();
    // The next lines use the first season, so the test must stop here if there is none.
    ASSERT_EQ(seasons.size(), 1u);
    EXPECT_TRUE(Seasons().IsSeasonalMissionGrantable(seasons[0], DropBy));
    EXPECT_TRUE(IsAnythingSoldByDate());
    // Granting the mission now makes the next round depend on a new day to reopen it.
    Seasons().SetSeasonalMissionGranted(seasons[0], DropBy);
  }
}

TEST_F(LeftOpenTest, ASeasonThatHasReturnedBeginsAgain) {
  constexpr int daysBetweenTurns = 28;
  int season = Seasons().GetValidCurrentSeasonIndexes().at(0);
  // A level to lose: without it, the 0 expected below would prove nothing.
  Seasons().AddPassLevel(season);
  Clock::Pass(std::chrono::duration<double>(daysBetweenTurns * Day).count());
  BackendManager::Instance()->FetchAndCacheCharts().Wait();  // before anything else notices the new day
  Game.RunSeconds(3, 0.25);
  EXPECT_EQ(Seasons().GetValidCurrentSeasonIndexes(), std::vector{season});
  EXPECT_EQ(Seasons().GetPassLevel(season), 0);
  EXPECT_TRUE(Seasons().IsSeasonalMissionGrantable(season, DropBy));
  EXPECT_TRUE(Saved::Posts()->HasPost<InGamePost>(
      [](auto& post) { return post.Id.starts_with(PostDataModel::SeasonEndPostId); }));
}

TEST_F(LeftOpenTest, TheReturnRewardComesAfterElevenDays) {
  for (int run = 0; run < 3; run++) Saved::Attendance()->AddConsecutiveAttendanceCompletionCount();
  // The two sleeps lie on either side of the limit, as 10 days are too few and 11 are enough.
  Sleep(10 * Day);
  EXPECT_FALSE(GameLogic::Attendance().IsReturnUser());
  Sleep(11 * Day);
  EXPECT_TRUE(GameLogic::Attendance().IsReturnUser());
}

TEST_F(LeftOpenTest, NoticesAndMailShowTheirBadgesEachDay) {
  auto& mail = ContextOf<PostWindowContext>()->PostNotificationToggle;
  for (bool isRead : {true, false}) {
    Preferences::SetText("READ_NOTICES_UNTIL", isRead ? "9" : "");
    // The badge is switched off by hand, so that it has to be the new day that lights it.
    mail.Set(false);
    Sleep(Day);
    EXPECT_EQ(Game.IsShown("Home/NoticeButton"), !isRead);
    EXPECT_TRUE(mail.Get()) << "there is another ad";
  }
}

TEST_F(LeftOpenTest, EachDayAMentorBringsPointsAndAnApprenticeComes) {
  auto& mentoring = GameLogic::Mentoring();
  mentoring.RegisterMentor("Bramble");
  // The mentor isn't there at once after the registration, and the days must not begin before
  // that.
  Game.RunUntil([&] { return mentoring.HasMentor(); });
  UINavigation::Push(WindowName::Mentoring);
  for (int day = 1; day <= 2; day++) {
    Sleep(Day);
    EXPECT_GT(mentoring.ReceivablePointFromMentor(), 0);
    mentoring.ApplyMentorStatusToMyData();
    EXPECT_EQ(mentoring.GetMenteeCount(), day) << "they come to players whose login the server has noted";
    // The window stays open all the time, so its count must follow without being opened anew.
    EXPECT_EQ(ContextOf<MentoringWindowContext>()->MenteeCount.Get(), day);
  }
}

TEST_F(LeftOpenTest, ATapOnTheTitleAfterMidnightCountsAsALogin) {
  auto isAtTitle = [] { return UINavigation::IsCurrent(WindowName::Title); };
  for (bool isSeasonNew : {false, true}) {
    SCOPED_TRACE(isSeasonNew);
    Game.Boot();
    Game.RunUntil(isAtTitle);
    // With the current missions granted, a grantable one at the end shows that the login was
    // counted.
    for (int season : Seasons().GetValidCurrentSeasonIndexes()) Seasons().SetSeasonalMissionGranted(season, DropBy);
    // The longer wait leads past the start of both seasons, whichever of them is nearer today.
    Sleep(isSeasonNew ? std::max(UntilStartOf(Snow), UntilStartOf(Blossom)) : Day);
    EXPECT_TRUE(isAtTitle());
    Game.ReachHome();
    EXPECT_TRUE(Seasons().IsSeasonalMissionGrantable(Seasons().GetValidCurrentSeasonIndexes().at(0), DropBy));
  }
}

}  // namespace
