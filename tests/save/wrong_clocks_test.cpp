#include <random>

#include "game/data/tables/product_id.h"
#include "game/logic/seasonal_event_logic.h"
#include "game/logic/shop_logic.h"
#include "game/logic/time_manager.h"
#include "game/save/saved_moments.h"
#include "tests/rule_test.h"
#include "tests/setting.h"

// Two players play every day and pay for the same things. One has a clock that is always right. The clock of the other
// is wrong for some days, ahead or behind, several times in a row, and right in the end. For a longer run:
//   ROUNDS=1000 SEED=7 ./check 'WrongClocks*'
namespace {

using namespace std::chrono_literals;

constexpr int Season = 1, SeasonPass = ProductId::GetSeasonalPackageShopIndex(Season);
constexpr auto Day = 24h;

struct History {
  std::vector<int> DaysAhead;   // by which the clock is ahead, for each day
  std::map<int, int> Payments;  // products, by the day on which they are paid and unpacked
  std::set<int> Restarts;       // on other days the game stays open

  explicit History(int seed) {
    std::mt19937 chance(seed);
    auto draw = [&](int from, int to) { return from + static_cast<int>(chance() % (to - from + 1)); };
    constexpr int year = 365;
    DaysAhead.resize(
        draw(2, 25));  // right at first: correcting a clock that was always behind would look like an absence
    for (int leaps = draw(1, 4); leaps > 0; leaps--) {
      int far = draw(5, 45);  // shorter leaps may look like nights between visits
      int ahead = std::array{far, far, -far, -far, 10 * year, -26 * year, 0}[draw(0, 6)];
      DaysAhead.insert(DaysAhead.end(), draw(1, 8), ahead);
    }
    int days = static_cast<int>(DaysAhead.size());
    for (int product : {int(ProductId::DailyGem), int(ProductId::Barista2), SeasonPass})
      Payments.emplace(draw(0, days - 1), product);
    for (int day = 0; day < days; day++)
      if (draw(0, 2)) Restarts.insert(day);
    DaysAhead.resize(days + 40);  // right again, until everything paid has ended
  }
};

struct WrongClocks : RuleTest {
  using DaysEnjoyed = std::map<std::string, int>;

  WrongClocks() {
    GameServer::SignInAsGuest().Wait();  // photos are stored in the player's folder
    TimeManager::Instance()->Initialize();
  }

  static DaysEnjoyed Play(const History& history, bool isClockRight) {
    auto today = DateTime::Of(2026, 5, 1, 12, 0, 0, DateTime::Utc);
    Clock::Set(today, TimeSpan(0));
    SaveDataController::Instance()->ResolveTo({});
    Step();
    SavedMoments::FitTo(today);
    DaysEnjoyed days;
    for (int day = 0; day < std::ssize(history.DaysAhead); day++, today = today + Day + 7min) {
      SetClock(today + (isClockRight ? 0 : history.DaysAhead[day]) * Day, history.Restarts.contains(day));
      if (auto paid = history.Payments.find(day); paid != history.Payments.end()) Pay(paid->second);
      days["a barista"] += GameLogic::Shop().HasPeriodBarista();
      bool isRightSeason = history.DaysAhead[day] == 0;
      days["a season's pass"] += isRightSeason && GameLogic::SeasonalEvent().IsSeasonalEventPaidPassPurchased(Season);
    }
    for (auto& post : Saved::Posts()->Posts)
      if (post->Id.starts_with(PostDataModel::DailyGemPostId)) days["gems"] += post->Rewards[0].RewardAmount;
    days["gems"] /= DataContainer::Instance()->Config.DailyGemCountForProduct;
    return days;
  }

 private:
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

}  // namespace
