#include <random>

#include "game/data/tables/product_id.h"
#include "game/logic/seasonal_event_logic.h"
#include "game/logic/shop_logic.h"
#include "game/logic/time_manager.h"
#include "game/save/saved_moments.h"
#include "tests/rule_test.h"
#include "tests/setting.h"

// Two players play every day and pay for the same things. One has a clock that is always right. The clock of the other
// is wrong for some days, ahead or behind, several times in a row, and right in the end. For ten days, the battery is
// empty as well: at two starts a day, the clock shows the year 2000 until it is put right. For a longer run:
//   ROUNDS=1000 SEED=7 ./check 'WrongClocks*'
namespace {

using namespace std::chrono_literals;

constexpr int Season = 1, SeasonPass = ProductId::GetSeasonalPackageShopIndex(Season);
constexpr auto Day = 24h;
const auto EmptyBattery = DateTime::Of(2000, 1, 1, 0, 0, 0, DateTime::Utc);

struct History {
  std::vector<int> DaysAhead;   // by which the clock is ahead, for each day
  std::map<int, int> Payments;  // products, by the day on which they are paid and unpacked
  std::set<int> Restarts;       // on other days the game stays open
  int BatteryEmptyFrom = 0, BatteryEmptyUntil = 0;

  History() = default;
  explicit History(int seed) {
    std::mt19937 chance(seed);
    auto draw = [&](int from, int to) { return from + static_cast<int>(chance() % (to - from + 1)); };
    constexpr int year = 365;
    DaysAhead.resize(
        draw(2, 25));  // right at first: correcting a clock that was always behind would look like an absence
    for (int leaps = draw(1, 4); leaps > 0; leaps--) {
      // Shorter leaps may look like nights between visits, and two clocks that are almost alike, like one.
      int far = draw(1, 9) * 5;
      int ahead = std::array{far, far, -far, -far, 10 * year, -26 * year, 0}[draw(0, 6)];
      DaysAhead.insert(DaysAhead.end(), draw(1, 8), ahead);
    }
    int days = static_cast<int>(DaysAhead.size());
    for (int product : {int(ProductId::DailyGem), int(ProductId::Barista2), SeasonPass})
      Payments.emplace(draw(0, days - 1), product);
    for (int day = 0; day < days; day++)
      if (draw(0, 2)) Restarts.insert(day);
    BatteryEmptyFrom = draw(0, days);
    BatteryEmptyUntil = BatteryEmptyFrom + 10;
    DaysAhead.resize(days + 40);  // right again, until everything paid has ended
  }
};

struct WrongClocks : RuleTest {
  using DaysEnjoyed = std::map<std::string, int>;
  int Mornings = 0;

  WrongClocks() {
    GameServer::SignInAsGuest().Wait();  // photos are stored in the player's folder
    TimeManager::Instance()->Initialize();
    _ear.Listen(TimeManager::Instance()->OnDailyReset, [this] { Mornings++; });
  }

  DaysEnjoyed Play(const History& history, bool isClockRight) {
    auto today = DateTime::Of(2026, 5, 1, 12, 0, 0, DateTime::Utc);
    Clock::Set(today, TimeSpan(0));
    SaveDataController::Instance()->ResolveTo({});
    Step();
    SavedMoments::FitTo(today);
    Mornings = 0;
    DaysEnjoyed days;
    for (int day = 0; day < std::ssize(history.DaysAhead); day++, today = today + Day + 7min) {
      auto now = today + (isClockRight ? 0 : history.DaysAhead[day]) * Day;
      bool isBatteryEmpty = day >= history.BatteryEmptyFrom && day < history.BatteryEmptyUntil;
      for (auto earlier : {2h, 1h}) {
        if (isClockRight || !isBatteryEmpty) continue;
        SetClock(EmptyBattery, true);
        SetClock(now - earlier, false);
      }
      SetClock(now, history.Restarts.contains(day));
      if (auto paid = history.Payments.find(day); paid != history.Payments.end()) Pay(paid->second);
      days["a barista"] += GameLogic::Shop().HasPeriodBarista();
      bool isRightSeason = history.DaysAhead[day] == 0;
      days["a season's pass"] += isRightSeason && GameLogic::SeasonalEvent().IsSeasonalEventPaidPassPurchased(Season);
    }
    days["gems"] = DaysOfGems();
    days["missions"] = Mornings;
    return days;
  }
  static int DaysOfGems() {
    int gems = 0;
    for (auto& post : Saved::Posts()->Posts)
      if (post->Id.starts_with(PostDataModel::DailyGemPostId)) gems += post->Rewards[0].RewardAmount;
    return gems / DataContainer::Instance()->Config.DailyGemCountForProduct;
  }
  static void SetClock(DateTime now, bool isRestart) {
    Clock::Set(now, TimeSpan(0));
    if (isRestart) {
      for (SaveDataModel* table : std::initializer_list<SaveDataModel*>{Saved::Times().Get(), Saved::Shop().Get()})
        SaveFields::Read(*table, SaveFields::Write(*table));
      SavedMoments::FitTo(now);
    }
    AnnounceSeason(now);
    for (int second = 0; second < 3; second++) Program::Step(1);
  }

 private:
  Listener _ear;

  // The season runs all the time, with a new turn every four weeks.
  static void AnnounceSeason(DateTime now) {
    constexpr auto turn = 28 * Day;
    auto first = DateTime::Of(1990, 1, 1), pst = ServerClock::ToPst(now);
    auto& dates = GameLogic::SeasonalEvent().SeasonalEventDict[Season];
    dates.StartDateTime = first + (pst - first) / turn * turn;
    dates.EndDateTime = dates.StartDateTime + turn - 1s;
    GameLogic::SeasonalEvent().InitializeSeasonalRewardPass();
  }
  static void Pay(int product) {
    Saved::Shop()->AddPaidProduct(fmt::format("payment of {}", product), product);
    GameLogic::Shop().ReceiveStorageProductsAll();
  }
};

TEST_F(WrongClocks, NeverShortenPaidTimes) {
  const int seed = SettingOr("SEED", 1), rounds = SettingOr("ROUNDS", 50);
  for (int round = seed; round < seed + rounds; round++) {
    History history(round);
    auto right = Play(history, true);
    for (auto& [what, days] : Play(history, false)) {
      EXPECT_GE(days, right[what]) << "days of " << what << ", SEED=" << round;
      if (std::getenv("SHOW")) fmt::print("{}: {}\n", what, days - right[what]);
    }
  }
}

TEST_F(WrongClocks, AnEmptyBatteryBringsNoDayTwiceAndTakesNone) {
  History month;
  month.DaysAhead.resize(40);
  month.Payments = {{0, ProductId::DailyGem}};
  month.BatteryEmptyFrom = 1;
  month.BatteryEmptyUntil = 40;
  auto right = Play(month, true);
  EXPECT_EQ(Play(month, false), right);

  SetClock(EmptyBattery, true);
  EXPECT_EQ(Mornings, right["missions"]) << "nobody knows yet whether the clock will be put right";
  SetClock(EmptyBattery + 10min, false);
  EXPECT_EQ(Mornings, right["missions"] + 1) << "it is not, so this may well be another day";
}

// After that many absences, nobody remembers when the month began.
TEST_F(WrongClocks, AnEmptyBatteryPaysNoMonthAgain) {
  History month;
  month.DaysAhead.resize(1);
  month.Payments = {{0, ProductId::DailyGem}};
  Play(month, true);
  int paid = 0;
  for (auto day = Clock::UtcNow(), over = day + 31 * Day; day < over + 200 * Day; day = day + 3 * Day) {
    SetClock(EmptyBattery, true);
    SetClock(day, false);
    if (day < over) paid = DaysOfGems();
  }
  EXPECT_GT(paid, 0);
  EXPECT_EQ(DaysOfGems(), paid);
}

}  // namespace
