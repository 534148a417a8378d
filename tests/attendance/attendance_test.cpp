/*
 * Plays the attendance card and other daily rewards over days, midnights and time zones, and
 * checks that they pay once. AttendanceTest begins a late game and has helpers to open the window,
 * claim, and let midnight pass. DailyRewardsTest adds a season and measures what missions and
 * season tasks give as the difference between two balances. The order is usually to let time pass,
 * claim through the windows, compare the saved models, and then try again for nothing. The last
 * tests feed in reward charts that are invalid or newer than the game.
 */
#include <gmock/gmock.h>

#include "game/app/scenes/scene_control.h"
#include "game/data/tables/product_id.h"
#include "game/devtools/habits/claims.h"
#include "game/logic/attendance_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/pass_logic.h"
#include "game/logic/seasonal_event_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/save/models/attendance_data_model.h"
#include "game/save/models/pass_data_model.h"
#include "game/save/models/post_data_model.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/seasonal_event_model.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/unknown_gifts.h"
#include "game/server/backend_manager.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/attendance/attendance_window_context.h"
#include "game/ui/windows/mail/post_window_context.h"
#include "game/ui/windows/seasons/seasonal_event_mission_window_context.h"
#include "tests/balance.h"
#include "tests/errors_fail.h"
#include "tests/late_game.h"
#include "tests/on_screen.h"
#include "tests/seasons/season_steps.h"
#include "tests/simulated_player.h"
#include "tests/wealth.h"

using namespace std::chrono_literals;

namespace {

// Keys that are used both in the tables and in the saved pass, so that the two can be compared.
constexpr int Cafe = 1, TipMission = 10002;

AttendanceLogic& Attendance() { return GameLogic::Attendance(); }

// Looks at ItemA alone, so a day counts whatever happened to its other reward. It falls back to 0
// when a new card begins.
int ClaimedDays() {
  return static_cast<int>(std::ranges::count_if(Attendance().Rewards(), [](auto day) { return day->ItemA.IsGranted; }));
}

struct AttendanceTest : testing::Test {
  // The wait comes before Begin, so that the first visit already lies in the season. Season 0
  // means that the test needs none.
  explicit AttendanceTest(int fame = 1050, int season = 0) {
    if (season) SeasonSteps::WaitFor(season, Game);
    Game.Begin({.Fame = fame, .Towers = 3});
  }

  void Open() {
    Game.Press("Home/AttendanceButton");
    Game.RunSeconds(0.8);
  }
  // The window must be open, because the days are read from its context. The button is a path
  // below the day, such as "Free/Button".
  void PressLastDay(const std::string& button) {
    auto& days = ContextOf<AttendanceWindowContext>()->PairedRewardItemContexts;
    EXPECT_TRUE(Finger::PressIn(*days[days.Count() - 1], button));
    Game.RunSeconds(0.3);
  }
  // Lets midnight pass in a time zone, with the game open.
  void PassMidnight(TimeSpan zone = {}) {
    // Finds the next midnight on the local clock and stops two seconds before it, in UTC. With a
    // zone of 9h, 20:00 UTC is 05:00 of the next local day; that day ends at 15:00 UTC, so the
    // clock is set to 14:59:58. The 4 seconds that follow carry the open game across.
    Clock::Set((Clock::UtcNow() + zone).Midnight() + (24h - 2s - zone), zone);
    Game.RunSeconds(4, 0.25);
  }
  // Home with both badges gone is the sign that nothing is left to claim, so this also checks that
  // claiming puts the badges out.
  void ClaimAll() {
    SimulatedPlayer player(Game, {"AttendanceHabit", "CafePassHabit"});
    player.PlayUntil([&] {
      return UINavigation::IsCurrent(WindowName::Home) && !Game.IsShown("Home/AttendanceButton/Badge") &&
             !Game.IsShown("Home/CafePassButton/Badge");
    });
  }

  LateGame Game;
};

// With everything that renews daily: stamps, tasks of the pass and the season, missions, and sudden quests.
struct DailyRewardsTest : AttendanceTest {
  static constexpr int Season = SeasonSteps::Blossom;

  DailyRewardsTest() : AttendanceTest(3200, Season) {}

  // Claims the rewards of the first days' missions, and returns the cash that they gave.
  int ClaimMissions() {
    // The result is a difference, so it shows only cash, and any other cash that came in meanwhile
    // would count too. It is 0 if no mission had anything to give.
    int cash = Saved::Resources()->Cash;
    Game.RunSeconds(1.1);
    SimulatedPlayer(Game, {"MissionsHabit"}).PlayUntil([&] {
      return UINavigation::IsCurrent(WindowName::Home) && !Game.IsShown("Home/OnboardingQuest/Badge");
    });
    return Saved::Resources()->Cash - cash;
  }

  // The season must have a task of this type, because the search result is used without comparing
  // it with the end. The first match is taken.
  static auto& TaskOf(SeasonalMissionType type) {
    auto isIt = [=](auto& entry) { return entry.second.MissionType == type; };
    return std::ranges::find_if(Tables()->SeasonalMissionDict.at(Season), isIt)->second;
  }
  // What ClaimMissions should return for one day. Rewards of other types are left out, and the sum
  // is cut to a whole number only at the end.
  static int CashOfMissions(int day) {
    double cash = 0;
    for (auto& [index, mission] : Tables()->OnboardingQuestDict)
      for (auto& reward : mission.Rewards)
        if (mission.Day() == day && reward.ItemType == ItemType::Cash) cash += reward.Amount;
    return static_cast<int>(cash);
  }

  // Does a daily and a one-time task of the season, and returns the dice throws that they gave.
  int EarnThrows() {
    // Only the growth of the ticket balance is returned, so throws left from earlier visits do not
    // matter. The drip task is filled to its whole goal. On a second call on the same day both
    // tasks are already claimed, and the result is 0.
    auto& seasons = GameLogic::SeasonalEvent();
    auto throws = [&] { return seasons.GetSeasonalEventModel(Season)->SeasonalTicket; };
    int before = throws();
    seasons.AddSeasonalMissionValue(SeasonalMissionType::MakeDrip, TaskOf(SeasonalMissionType::MakeDrip).MissionGoal);
    seasons.AddSeasonalMissionValue(SeasonalMissionType::SharePhoto, 1);
    Game.Reach("Home/SeasonButtons/Button");
    if (UINavigation::IsCurrent(WindowName::Confirm)) Game.Press("Confirm/Buttons/Confirm");  // starts the download
    Game.RunUntil([] { return UINavigation::IsCurrent(WindowName::DiceGameEvent) && !SceneControl::IsSceneMoving(); });
    if (Game.IsShown("DiceGameEvent/Tutorial")) Game.Reach("DiceGameEvent/Tutorial/Confirm");
    Game.Reach("DiceGameEvent/Missions");
    // Game time runs before each attempt, and the first attempt that finds no mission to press
    // ends the loop.
    do Game.RunSeconds(0.5, 0.1);
    while (Claims::PressMission(ContextOf<SeasonalEventMissionWindowContext>()->Missions));
    // Once for the missions and once for the dice game. Another window may open over Home on
    // arrival, so the wait only asks that Home is there, and ReachHome does the rest.
    for (int window = 0; window < 2; window++) Game.PressBack();
    Game.RunUntil([] { return UINavigation::ContainsWindow(WindowName::Home); });
    Game.ReachHome();
    return throws() - before;
  }

  // Copies the dates, not the quests, so that a later visit can be compared with an earlier one.
  static std::vector<DateTime> SuddenQuestEnds() {
    std::vector<DateTime> ends;
    for (auto& quest : Saved::Quests()->SuddenQuestModels) ends.push_back(quest->QuestEndDate);
    return ends;
  }
};

TEST_F(DailyRewardsTest, EachStampTaskAndMissionPaysOnceInAnyTimeZone) {
  // staysOpen is a marker and no time of day. A real arrival is not negative, so the two cannot be
  // confused.
  constexpr TimeSpan home = 0h, east = 9h, west = -8h, staysOpen = -1h;
  // Taken from the tables, so the expected sums follow a change of the balance.
  const int dropBy = TaskOf(SeasonalMissionType::Login).RewardTicketCount,
            brew = TaskOf(SeasonalMissionType::MakeDrip).RewardTicketCount,
            photo = TaskOf(SeasonalMissionType::SharePhoto).RewardTicketCount;
  const struct {
    TimeSpan Arrival;              // since midnight before the first visit, or the game stays open over midnight
    TimeSpan Zone, LaterZone;      // of this visit, and of a second one a few minutes later
    // Three days in a row complete a run: in the third row Run goes from 2 to 0 and Stamps rises
    // to 1. The skipped day sets Run back to 1, but ClaimedDays goes from 4 to 6, because the
    // reward of the missed day can still be claimed.
    int ClaimedDays, Run, Stamps;  // after claiming everything
    // The second row comes 14 hours after the first visit and opens nothing, though midnight has
    // passed. The third comes 48 hours after it and opens two days at once. The fourth follows
    // only 23 hours later, so it brings nothing.
    int MissionCash;               // missions open every 24 hours, not at midnight
    // The login needs no action in the test. The photo is a one-time task, so only the first row
    // includes it.
    int Throws;                    // each new day counts as a login
  } days[] = {
      {10h, home, home, 1, 1, 0, CashOfMissions(1), dropBy + brew + photo},
      {staysOpen, home, home, 2, 2, 0, 0, dropBy + brew},
      {2 * 24h + 10h, home, home, 3, 0, 1, CashOfMissions(2) + CashOfMissions(3), dropBy + brew},
      {3 * 24h + 9h, home, east, 4, 1, 1, 0, dropBy + brew},
      {5 * 24h + 9h, home, home, 6, 1, 1, 0, dropBy + brew},  // skips a day
      {5 * 24h + 16h, east, west, 7, 2, 1, 0,
       dropBy + brew},  // the seventh day has begun in the east, but not yet in the west
      {staysOpen, east, east, 1, 0, 2, 0, dropBy + brew},
      {7 * 24h + 9h, home, home, 2, 1, 2, 0, dropBy + brew},
  };
  auto tipTask = Tables()->CafePassMissionDict.at(Cafe).at(TipMission);
  const std::chrono::minutes suddenQuest(Tables()->SuddenQuestConfig.SuddenQuestDuration);
  // All arrivals are measured from this fixed point, and the time still missing is worked out at
  // each visit. The minutes spent claiming therefore do not push later visits back.
  auto firstMidnight = Clock::UtcNow().Midnight();
  auto pass = [] { return Saved::Passes()->CafePassModelDict.Find(Cafe); };
  // All missions are fulfilled in advance, so that only their opening time decides when they pay.
  for (auto& [index, mission] : DataContainer::Instance()->OnboardingQuestDict)
    QuestManager::Instance()->SetOnboardingQuestValue(index, mission.Target());
  Game.ComeBack();  // time away counts for the cafe that was open at the start

  for (int visit = 0; auto& day : days) {
    SCOPED_TRACE(++visit);
    // The zone is set before the game comes back, so that the visit is judged by the new local
    // date from the start.
    Game.Zone = day.Zone;
    if (day.Arrival == staysOpen)
      PassMidnight(day.Zone);
    else
      Game.ComeBack(firstMidnight + day.Arrival - Clock::UtcNow());
    EXPECT_TRUE(Game.IsShown("Home/AttendanceButton/Badge"));
    EXPECT_FALSE(pass()->GetMissionGranted(TipMission));
    EXPECT_EQ(pass()->GetMissionValue(TipMission), 0);
    EXPECT_EQ(pass()->PurchaseExpCount, 0);

    // The last sudden quest has expired. Any time away counts as the pause after it, and brings one new quest.
    auto suddenQuests = SuddenQuestEnds();
    EXPECT_EQ(suddenQuests.size(), day.Arrival == staysOpen ? 0 : 1);
    for (auto end : suddenQuests) {
      // Nearly the whole duration must be left, which shows that the quest began with this visit
      // and not while the player was away.
      auto rest = end - Clock::UtcNow();
      EXPECT_TRUE(rest > suddenQuest - 1min && rest <= suddenQuest);
    }
    for (auto& quest : Saved::Quests()->SuddenQuestModels) quest->TargetMenuCount = 999;  // cannot be completed

    // Something that only a new day may clear: the second visit must still find 1, and the next
    // row 0.
    pass()->AddPurchaseExpCount(1);
    GameLogic::Pass().AddCafePassMissionValue(PassMissionType::CollectTip, tipTask.MissionGoal);
    ASSERT_NO_THROW(ClaimAll());
    // Exp adds up over the days, so a grant that was missed or given twice would show in every
    // later row too.
    EXPECT_EQ(pass()->Exp, visit * tipTask.Exp);
    EXPECT_EQ(ClaimedDays(), day.ClaimedDays);
    EXPECT_EQ(Attendance().ConsecutiveAttendanceCountOfThisTerm(), day.Run);
    EXPECT_EQ(Attendance().ConsecutiveAttendanceStampCountOfThisTerm(), day.Stamps);
    EXPECT_EQ(ClaimMissions(), day.MissionCash);
    EXPECT_EQ(EarnThrows(), day.Throws);

    // Rows in which the game stays open have no second visit. They also have no sudden quest to
    // compare with, so at(0) below would throw.
    if (day.Arrival == staysOpen) continue;
    Game.Zone = day.LaterZone;
    Game.ComeBack(5min);
    EXPECT_FALSE(Game.IsShown("Home/AttendanceButton/Badge")) << "a second visit brings nothing";
    EXPECT_TRUE(pass()->GetMissionGranted(TipMission));
    EXPECT_EQ(pass()->PurchaseExpCount, 1);
    EXPECT_EQ(Attendance().ConsecutiveAttendanceCountOfThisTerm(), day.Run);
    EXPECT_EQ(ClaimMissions(), 0);
    EXPECT_EQ(EarnThrows(), 0);
    ASSERT_EQ(SuddenQuestEnds().size(), 1);
    EXPECT_LT(std::chrono::abs(SuddenQuestEnds()[0] - suddenQuests.at(0)), 1s) << "its time goes on";
  }
  EXPECT_TRUE(QuestManager::Instance()->IsFinishedOnboardingQuest());

  // The last visit was in the morning in UTC, so twelve hours to the west it is still the evening
  // before.
  Clock::Set(Clock::UtcNow(), -12h);  // with the game open
  Game.RunSeconds(2);
  EXPECT_TRUE(pass()->GetMissionGranted(TipMission)) << "yesterday does not begin again in an earlier time zone";
}

TEST_F(AttendanceTest, TheGoldenCardPaysPastDaysAndANewCardComesWhileTheWindowIsOpen) {
  // Six days later is the seventh day of the card, so its last reward can be claimed.
  Game.ComeBack(6 * 24h);
  Open();
  Game.Shot("attendance_week");
  int gems = Gems();
  PressLastDay("Free/Button");
  Game.Press("ReceiveItem/Confirm");
  EXPECT_EQ(Gems(), gems + 30);
  PressLastDay("Paid/Button");
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Tooltip") << "a locked reward only shows its name";
  Game.ReachHome();

  // Writes the golden card into the save directly, without going through the shop.
  Saved::Shop()->AddPurchaseCount(ProductId::AttendanceUpgrade);
  Saved::Shop()->AddStorageProduct(ProductId::AttendanceUpgrade);
  PassMidnight();
  EXPECT_EQ(ClaimedDays(), 7) << "the card stays until the golden rewards are claimed";
  Open();
  PressLastDay("Paid/Button");
  Game.Press("ReceiveItem/Confirm");
  // Counted from the same start as above: 30 gems from the free reward and 100 from the golden
  // one.
  EXPECT_EQ(Gems(), gems + 130);
  PassMidnight();
  EXPECT_EQ(ClaimedDays(), 0);
  Game.Expect("Attendance/Week", "1 / 7");
}

TEST_F(AttendanceTest, LoyaltyStampsAndTheReturnRewardPayOnce) {
  // The stamps, the completed runs and the current run are written into the save, so that rewards
  // wait without weeks of visits.
  Saved::Attendance()->SetConsecutiveAttendanceStampCountOfThisTerm(10);
  for (int run = 0; run < 3; run++) Saved::Attendance()->AddConsecutiveAttendanceCompletionCount();
  Saved::Attendance()->SetConsecutiveAttendanceCountOfThisTerm(3);
  // Ten days away are not enough for the return reward. The eleven that follow are, as the ticket
  // below shows.
  Game.ComeBack(10 * 24h);
  EXPECT_FALSE(Attendance().IsReturnUser());
  Game.ComeBack(11 * 24h);
  // The first call finds the waiting reward and the second must fail, because it has been given.
  for (bool isWaiting : {true, false})
    EXPECT_EQ(Attendance().GrantRewardForConsecutiveAttendanceCompletion().IsSuccess, isWaiting) << "for days in a row";
  Open();
  Game.Press("ReceiveItem/Confirm");
  EXPECT_FALSE(Attendance().IsReturnUser());
  EXPECT_EQ(Saved::Resources()->GetCoinTicketAmount(Tables()->AttendanceRewardDict.at("ReturnUser").RewardIndex), 1);

  int tickets = Saved::Resources()->SpecialGachaTicket;
  Game.Press("Attendance/Loyalty");
  Game.Shot("attendance_stamps");
  Game.Press("Attendance/Receive");
  Game.Press("Attendance/Receive");
  // Receive was pressed twice, but the tickets may rise only by the amount of this one reward.
  EXPECT_EQ(Saved::Resources()->SpecialGachaTicket,
            tickets + Tables()->AttendanceRewardDict.at("ConsecutiveAttendanceStamp_1").RewardAmount);
  EXPECT_EQ(Attendance().GetRewardsForConsecutiveAttendanceStampCompletion().size(), 1u)
      << "the piece for the sign is in the mail";
  Game.PressBack();
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Attendance");
  Game.ReachHome();
  Game.OpenApp(AppType::Mail);
  Game.Shot("attendance_paint");
  EXPECT_NE(OnScreen("Post/Reward/Single").Get<Image>()->Color, Rgba()) << "paint, which shows its colour";
}

TEST_F(AttendanceTest, ConsecutiveDaysBringEachSignPieceOnceByMail) {
  auto holdsAPiece = [] {
    return std::ranges::any_of(Attendance().ConsecutiveAttendanceCompletionReward().Items,
                               [](auto& item) { return item.ItemType == ItemType::Logo; });
  };
  // The pieces are expected in this order. Each round restarts the game, finds a piece on offer,
  // and sets the run to three days instead of waiting for them. Once all three are owned, a
  // restart must offer no further piece.
  for (int piece : {10019, 20010, 10020}) {
    SCOPED_TRACE(piece);
    Game.Restart();
    EXPECT_TRUE(holdsAPiece());
    Saved::Attendance()->SetConsecutiveAttendanceCountOfThisTerm(3);
    // The piece counts as owned only when it is among the logos. It comes by mail, so the player
    // needs the habit of reading it.
    SimulatedPlayer(Game, {"AttendanceHabit", "MailHabit", "PopupHabit"}).PlayUntil([=] {
      return Saved::Resources()->Logos.contains(piece);
    });
    Game.ReachHome();
  }
  Game.Restart();
  EXPECT_FALSE(holdsAPiece());
}

TEST_F(AttendanceTest, InvalidChartsResetNothing) {
  auto row = [](auto key, auto type) {
    return Json{{"Key", key}, {"RewardType", type}, {"RewardAmount", "2"}, {"RewardIndex", 0}};
  };
  // Day 1 has two rewards and must keep both. "Soup" is no known type, so it is set aside in
  // UnknownRewards. Neither it nor the row without a key may spoil the rows around it.
  AttendanceRewardChartPayload chart(
      "Card", {{"rows", {row("f1", "Gem"), row("f1", "Cash"), row("f2", "Soup"), row("", "Gem"), row("f3", "Gem")}}});
  EXPECT_EQ(chart.RewardCount(), 3);
  EXPECT_EQ(chart.UnknownRewards, std::vector(1, RewardPayload{"Soup"}));
  EXPECT_EQ(chart.FreeRewardDict.at(1).size(), 2);

  // Only the first name has the proper form. The other two carry higher numbers, 5 and 7, but have
  // an extra word or a letter at the end, so the latest version is 2.
  for (auto name : {"AttendancePassReward_v2", "AttendancePassReward_Debug_v5", "AttendancePassReward_v7b"})
    BackendManager::Instance()->ChartPayloadDict[name] = Json::object();
  EXPECT_EQ(AttendanceLogic::GetLatestRewardChartVersion(), 2);

  // One reward is granted, and then the save is tied to version 9, for which there is no chart.
  // Eight days would normally bring a new card, but without a chart the old grant must stay.
  Attendance().GrantReward(1, false);
  Saved::Attendance()->SetRewardChartVersion(9);
  Game.ComeBack(8 * 24h);
  Open();
  EXPECT_EQ(Attendance().RewardDaysCount(), 0);
  EXPECT_TRUE(Attendance().FindRewardItemModel(1, false)->IsGranted) << "nothing is reset";
}

// The server already has a newer version of the game than this device.
TEST(AttendanceCharts, RewardsOfANewerVersionWaitInTheMail) {
  const auto content = fmt::format("{}newer_card_{}", testing::TempDir(), getpid());
  std::filesystem::copy(CONTENT_FOLDER, content, std::filesystem::copy_options::recursive);
  // The chart is changed in a copy of the content and written back before Begin, so that the game
  // meets it from its first start.
  auto file = content + "/server/charts/AttendancePassReward_v1.json";
  auto chart = Json::parse(Files::Read(file).value());
  // Two ways to be unknown: a type that the game lacks, and a known type with an index that it
  // lacks. Both are added to the first day, next to its regular reward.
  for (auto [type, index] : {std::pair("Soup", 0), {"Manager", 99999}})
    chart["rows"].push_back(
        {{"Key", "f1"}, {"RewardType", type}, {"RewardAmount", "1"}, {"RewardIndex", std::to_string(index)}});
  Files::Write(file, chart.dump());

  LateGame game;
  game.Content = content;
  game.Begin({.Fame = 1050, .Towers = 3});
  ErrorsFail errors;
  auto waiting = [] {
    return std::ranges::count_if(Saved::Posts()->Posts, [](auto& post) { return UnknownGifts::AreIn(*post); });
  };
  game.Press("Home/AttendanceButton");
  game.Shot("card_of_a_newer_version");
  auto& first = *ContextOf<AttendanceWindowContext>()->PairedRewardItemContexts[0];
  EXPECT_TRUE(Finger::PressIn(first, "Free/Button"));
  game.RunSeconds(1);
  game.Shot("present_of_a_newer_version");
  // One waiting gift for each added row. The restart below must neither lose them nor send them
  // again, and the day itself stays granted.
  EXPECT_EQ(waiting(), 2);
  game.Restart();
  EXPECT_TRUE(Attendance().FindRewardItemModel(1, false)->IsGranted);
  EXPECT_EQ(waiting(), 2);
  game.OpenApp(AppType::Mail);
  game.Shot("mail_of_a_newer_version");
  ContextOf<PostWindowContext>()->PostCells[1]->PressSelectButton();
  game.Shot("letter_of_a_newer_version");
  std::filesystem::remove_all(content);
}

}  // namespace
