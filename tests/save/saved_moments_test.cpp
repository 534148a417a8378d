#include "game/save/saved_moments.h"

#include "game/data/tables/product_id.h"
#include "game/logic/shop_logic.h"
#include "tests/rule_test.h"

using namespace std::chrono_literals;

namespace {

struct SavedMomentsTest : RuleTest {
  SavedMomentsTest() {
    GameServer::SignInAsGuest().Wait();  // photos are stored in the player's folder
    SetClock(Clock::UtcNow());
  }

  static void SetClock(DateTime now) {
    Clock::Set(now, TimeSpan(0));
    SavedMoments::FitTo(now);
    Saved::Times()->SaveTimerNow(TimeDataModel::TimerKey::LastDailyReset);
  }
  // They stored wrong clocks, and the ends of paid times, among the timers.
  static void ReadTimersOfOlderVersion(const Json& timers) {
    auto stored = SaveFields::Write(*Saved::Times());
    stored.erase("clk");
    stored["tm_dict"] = timers;
    Saved::Times()->Clock = {};
    SaveFields::Read(*Saved::Times(), stored);
  }
  static std::string Text(DateTime moment) { return moment.Text("yyyyMMddHHmmss"); }
  static DateTime MonthOfGems() { return Saved::Shop()->GetStorageGrantDate(ProductId::DailyGem); }
  static int DaysPaid() {
    int gems = 0;
    for (auto& post : Saved::Posts()->Posts) gems += post->Rewards[0].RewardAmount;
    return gems / DataContainer::Instance()->Config.DailyGemCountForProduct;
  }
};

// An empty battery may reset a clock by years.
TEST_F(SavedMomentsTest, PaidTimesSurviveAClockThatIsYearsBehind) {
  constexpr auto years = 24 * 365 * 24h;
  auto now = Clock::UtcNow(), bought = now - 10 * 24h;
  Saved::Shop()->AddPurchaseCount(ProductId::DailyGem);
  Saved::Shop()->PurchaseModelDict.Find(ProductId::DailyGem)->StorageGrantDate = bought;
  Saved::Attendance()->SetLastLoginTime(now);

  for (auto& [visit, isBack] : {std::pair(now - years, false), {now - years, false}, {now + 24h, true}}) {
    SetClock(visit);
    EXPECT_LT(std::chrono::abs(MonthOfGems() - (isBack ? bought : visit - 10 * 24h)), 5min);
    if (isBack) break;
    Saved::Attendance()->SetLastLoginTime(visit);
    Saved::Times()->ExtendCountDownTimer(TimeDataModel::TimerKey::Barista, 48h);
  }
  EXPECT_LE(Clock::UtcNow() - Saved::Attendance()->LastLoginUtcDt, 24h) << "consecutive days still count";
  EXPECT_NEAR(Saved::Times()->CountDownTimeModelDict.Find(TimeDataModel::TimerKey::Barista)->GetRemainSeconds(),
              4 * 24 * 3600, 300)
      << "the barista who was hired then works from now on";
  EXPECT_TRUE(Saved::Posts()->Posts.empty()) << "no day of the month is paid twice";
}

// It does so again at each start, until the device has asked for the time.
TEST_F(SavedMomentsTest, AnEmptyBatteryMovesNothingForGood) {
  constexpr int track = 11000, cafe = 1;
  auto began = Clock::UtcNow() - 10h;
  Saved::Passes()->AddCafePassModel(cafe);
  Saved::Achievements()->AddAchievementModel(track);
  auto moments = [=] {
    return std::array{&Saved::Passes()->CafePassModelDict.Find(cafe)->PassStartDate,
                      &Saved::Achievements()->AchievementModelDict.Find(track)->TrophyGrantedDate,
                      &Saved::Attendance()->AttendanceStartedUtcDt};
  };
  for (auto moment : moments()) *moment = began;
  auto now = began + 12h;
  for (auto& [pause, size] : {std::pair(9h, 300), {48h, 3000}}) {
    for (int start = 0; start < 40; start++, now = now + pause) {
      SetClock(DateTime::Of(2000, 1, 1, 0, 0, 0, DateTime::Utc));
      for (auto moment : moments()) EXPECT_LT(*moment, Clock::UtcNow());
      SetClock(now);
    }
    for (auto moment : moments()) EXPECT_EQ(*moment, began) << pause / 1h;
    EXPECT_LT(SaveFields::Write(Saved::Times()->Clock).dump().size(), size) << "the record stays small";
  }
}

TEST_F(SavedMomentsTest, PaidTimesSurviveAClockThatWasWrongFromTheFirstDay) {
  constexpr auto year = 365 * 24h, month = 30 * 24h;
  auto now = Clock::UtcNow();
  for (auto& clocks :
       std::vector<std::vector<TimeSpan>>{{-24 * year}, {2 * month, -24 * year, 2 * month, -24 * year}}) {
    SCOPED_TRACE(clocks.size());
    auto first = now + clocks[0] + 30s;
    Clock::Set(first, TimeSpan(0));
    SaveDataController::Instance()->ResolveTo({});
    Step();
    SetClock(first);
    Saved::Times()->ExtendCountDownTimer(TimeDataModel::TimerKey::Barista, 48h);
    Saved::Shop()->AddPurchaseCount(ProductId::DailyGem);
    Saved::Shop()->PurchaseModelDict.Find(ProductId::DailyGem)->StorageGrantDate = first - 30s;  // as it is stored
    for (auto gap : clocks | std::views::drop(1)) SetClock(now + gap);
    SetClock(now);
    EXPECT_NEAR(Saved::Times()->CountDownTimeModelDict.Find(TimeDataModel::TimerKey::Barista)->GetRemainSeconds(),
                2 * 24 * 3600, 600);
    EXPECT_LT(now - MonthOfGems(), 10min);
  }
}

TEST_F(SavedMomentsTest, PaidMonthsSurviveWrongClocksInAnyOrder) {
  constexpr int year = 365;
  constexpr auto day = 24h;
  auto today = Clock::UtcNow();
  Saved::Passes()->AddCafePassModel(1);
  auto& passBegan = Saved::Passes()->CafePassModelDict.Find(1)->PassStartDate;
  // The days by which the clock is ahead, for each morning.
  for (auto& clocks : std::vector<std::vector<int>>{{-30, -30, 0},
                                                    {-30, -30, -30, -30, -30, -30, -30, -30, -30, -30, -30, -30, 0},
                                                    {10 * year, 0, -30, 0},
                                                    {31, -30, 0},
                                                    {-26 * year, -year, 0}}) {
    SCOPED_TRACE(testing::PrintToString(clocks));
    auto bought = today - 10 * day;
    Saved::Shop()->AddPurchaseCount(ProductId::DailyGem);
    Saved::Shop()->PurchaseModelDict.Find(ProductId::DailyGem)->StorageGrantDate = passBegan = bought;
    for (int daysAhead : clocks) {
      today = today + day;
      SetClock(today + daysAhead * day);
      Saved::Shop()->RenewPurchaseLimits();
    }
    EXPECT_TRUE(Saved::Shop()->IsPurchased(ProductId::DailyGem));
    EXPECT_EQ(MonthOfGems(), bought);
    EXPECT_EQ(passBegan, bought);
  }
}

TEST_F(SavedMomentsTest, AMonthEndedByAWrongClockResumesBeforeTheNextOne) {
  auto bought = Clock::UtcNow(), end = bought + 30 * 24h;
  Saved::Shop()->AddPaidProduct("first", ProductId::DailyGem);
  Saved::Shop()->RemoveStorageProduct(ProductId::DailyGem);
  SetClock(end + 24h);
  Saved::Shop()->RenewPurchaseLimits();
  Saved::Shop()->AddPaidProduct("second", ProductId::DailyGem);
  SetClock(bought + 24h);
  EXPECT_EQ(MonthOfGems(), bought);
  Clock::Set(end + 24h, TimeSpan(0));
  Saved::Shop()->RenewPurchaseLimits();
  EXPECT_TRUE(Saved::Shop()->IsPurchased(ProductId::DailyGem));
  EXPECT_TRUE(MonthOfGems().IsNever()) << "the second is still to be unpacked";
}

struct MonthsOfGemsTest : SavedMomentsTest {
  DateTime Bought = Clock::UtcNow();

  void Unpack() {
    Saved::Shop()->AddPaidProduct(fmt::format("payment {}", _payments++), ProductId::DailyGem);
    GameLogic::Shop().ReceiveStorageProductsAll();
  }
  void Visit(int day) {
    SetClock(Bought + day * 24h);
    Saved::Shop()->RenewPurchaseLimits();
    GameLogic::Shop().UpdateProductStatus();
  }

 private:
  int _payments = 0;
};

TEST_F(MonthsOfGemsTest, TheRestOfAMonthEndedByAWrongClockComesAtOnceIfAnotherRuns) {
  Unpack();
  Visit(31);
  Unpack();
  for (int day = 0; day < 31; day++) Visit(day);
  EXPECT_GE(DaysPaid(), 2 * 30);
  EXPECT_LE(DaysPaid(), 2 * 30 + 2) << "a change of the clock may repeat a day";
}

TEST_F(MonthsOfGemsTest, AFinishedMonthStaysOverWhenTheClockGoesBack) {
  Unpack();
  for (int day = 1; day <= 30; day++) Visit(day);
  Unpack();
  for (int day : {31, 32, 33, 4, 5, 36}) Visit(day);
  EXPECT_EQ(DaysPaid(), 30 + 7);
}

TEST_F(MonthsOfGemsTest, EachPaysThirtyDaysHoweverOftenTheClockIsAhead) {
  constexpr int ahead = 100;
  Unpack();
  for (int day = 0; day < 70; day++) {
    for (int start = 0; start < 3; start++) {
      Visit(day + ahead);
      if (day == 10 && start == 0) Unpack();  // the first one seems to be over
      Visit(day);
    }
  }
  EXPECT_EQ(DaysPaid(), 2 * 30);
}

// Otherwise its return, after one that was behind, would look like an absence.
TEST_F(MonthsOfGemsTest, TheRightClockIsRememberedEvenIfItWasSeenForAnHour) {
  constexpr int right = 100, ahead = 10 * 365;  // compared with the first clock, which is behind
  Visit(ahead);
  Visit(right);
  Unpack();
  Visit(ahead);
  for (int day = 1; day < 8; day++) Visit(day);
  for (int day = 8; day < 40; day++) Visit(day + right);
  EXPECT_EQ(DaysPaid(), 30);
}

TEST_F(SavedMomentsTest, NothingWaitsAfterAClockThatWasAheadIsCorrected) {
  auto now = Clock::UtcNow();
  Saved::Shop()->AddPurchaseCount(ProductId::DailyGem);
  Saved::Shop()->PurchaseModelDict.Find(ProductId::DailyGem)->StorageGrantDate = now + 30 * 24h;
  Saved::Mentoring()->SetMentorLastLoginTime(now + 30 * 24h);
  SetClock(now);
  EXPECT_EQ(MonthOfGems(), now);
  EXPECT_LT(Saved::Mentoring()->MentorLastLoginTime.Midnight(), now.Midnight()) << "the mentor's next visit counts";
  for (int day : {2, 31}) SetClock(now + day * 24h);
  EXPECT_EQ(MonthOfGems(), now) << "the clock was right from then on";
}

TEST_F(SavedMomentsTest, AClockThatIsBehindRevivesNothingThatIsOver) {
  using Key = TimeDataModel::TimerKey;
  auto now = Clock::UtcNow();
  SavedMoments::NoteEnd(Key::Barista, now - 48h, now - 24h);
  SavedMoments::NoteEnd(Key::RemoveAd, now - 48h, now - 24h);
  Saved::Times()->ExtendCountDownTimer(Key::RemoveAd, 48h);  // bought again
  Saved::Shop()->AddPurchaseCount(ProductId::DailyGem);
  Saved::Shop()->PurchaseModelDict.Find(ProductId::DailyGem)->StorageGrantDate = now - 31 * 24h;
  Saved::Shop()->RenewPurchaseLimits();
  for (auto visit : {now - 100 * 24h, now}) {
    SetClock(visit);
    EXPECT_FALSE(Saved::Shop()->IsPurchased(ProductId::DailyGem));
  }
  auto& timers = Saved::Times()->CountDownTimeModelDict;
  EXPECT_TRUE(!timers.Has(Key::Barista) || timers.Find(Key::Barista)->IsTimeUp());
  EXPECT_NEAR(timers.Find(Key::RemoveAd)->GetRemainSeconds(), 48 * 3600, 300);
}

TEST_F(SavedMomentsTest, LettersSurviveAClockThatIsAhead) {
  auto now = Clock::UtcNow();
  GameLogic::Shop().GrantDailyGem(1);
  auto changes = Saved::Posts()->ChangeCount;
  for (int daysAhead : {400, 800, 1}) {
    SetClock(now + daysAhead * 24h);
    Saved::Posts()->UpdateInGameRewardPost();
    EXPECT_EQ(DaysPaid(), 1) << daysAhead;
  }
  EXPECT_GT(Saved::Posts()->ChangeCount, changes) << "the longer wait is saved, too";
}

TEST_F(SavedMomentsTest, WrongClocksNotedByOlderVersionsStillCount) {
  auto now = Clock::UtcNow(), yesterday = now - 24h, bought = now - 10 * 24h, behind = now - 60 * 24h;
  const struct {
    Json Timers;
    DateTime Unpacked;  // never: the month was over
  } saves[] = {{{{"lst_dly_rst", Text(behind + 24h)},
                 {"was", Text(behind)},
                 {"was_login", Text(yesterday)},
                 {"was_unpacked_400000", Text(bought)},
                 {"over_brst", Text(yesterday)}},
                behind},
               {{{"lst_dly_rst", Text(now + 90 * 24h)}, {"over_400000", Text(bought + 30 * 24h)}}, DateTime()},
               {{{"lst_dly_rst", Text(now + 25 * 24h)}}, bought}};
  for (auto& save : saves) {
    SCOPED_TRACE(save.Timers.dump());
    ReadTimersOfOlderVersion(save.Timers);
    Saved::Shop()->AddPurchaseCount(ProductId::DailyGem);
    auto purchase = Saved::Shop()->PurchaseModelDict.Find(ProductId::DailyGem);
    purchase->StorageGrantDate = save.Unpacked;
    purchase->Count = save.Unpacked.IsNever() ? 0 : 1;
    SetClock(now);
    Saved::Shop()->RenewPurchaseLimits();
    EXPECT_TRUE(Saved::Shop()->IsPurchased(ProductId::DailyGem));
    EXPECT_GE(MonthOfGems(), bought - 1min);
    EXPECT_EQ(Saved::Times()->TimerDict.size(), 1) << "the others were not timers";
  }
}

TEST_F(SavedMomentsTest, PaidTimesThatEndedInAnOlderVersionStayOver) {
  using Key = TimeDataModel::TimerKey;
  auto now = Clock::UtcNow(), bought = now - 10 * 24h;
  Saved::Shop()->AddPurchaseCount(ProductId::DailyGem);
  Saved::Shop()->PurchaseModelDict.Find(ProductId::DailyGem)->StorageGrantDate = bought;
  ReadTimersOfOlderVersion({{"lst_dly_rst", Text(now - 6h)},
                            {"over_brst", Text(now - 1h)},
                            {"over_rmv_ad", Text(now + 10 * 365 * 24h)}});  // by a clock that was ahead
  for (auto visit : {now, now + 3 * 24h}) SetClock(visit);
  for (auto key : {Key::Barista, Key::RemoveAd}) EXPECT_FALSE(Saved::Times()->HasCountDownTimer(key)) << key;
  EXPECT_EQ(MonthOfGems(), bought);
}

// It only noted when the last day began, and the month was bought later on that day.
TEST_F(SavedMomentsTest, AMonthFromAnOlderVersionSurvivesItsFirstWrongClock) {
  auto now = Clock::UtcNow(), bought = now - 1h;
  Saved::Shop()->AddPurchaseCount(ProductId::DailyGem);
  Saved::Shop()->PurchaseModelDict.Find(ProductId::DailyGem)->StorageGrantDate = bought;
  ReadTimersOfOlderVersion({{"lst_dly_rst", Text(now - 6h)}});
  for (int daysAhead : {40, 1}) {
    SetClock(now + daysAhead * 24h);
    Saved::Shop()->RenewPurchaseLimits();
  }
  EXPECT_TRUE(Saved::Shop()->IsPurchased(ProductId::DailyGem));
  EXPECT_EQ(MonthOfGems(), bought);
}

}  // namespace
