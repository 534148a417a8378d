#include <gmock/gmock.h>

#include "game/data/tables/product_id.h"
#include "game/logic/attendance_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/pass_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/save/models/attendance_data_model.h"
#include "game/save/models/pass_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/shop_data_model.h"
#include "game/server/backend_manager.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/attendance/attendance_window_context.h"
#include "tests/late_game.h"
#include "tests/simulated_player.h"
#include "tests/ui/window_ways.h"

using namespace std::chrono_literals;

namespace {

constexpr int Cafe = 1, TipMission = 10002;

AttendanceLogic& Attendance() { return GameLogic::Attendance(); }
auto Save() { return SaveDataContainer::Instance(); }
int Gems() { return Save()->ResourceDataModel()->Gem(); }

int ClaimedDays() {
  return static_cast<int>(std::ranges::count_if(Attendance().Rewards(), [](auto day) { return day->ItemA.IsGranted; }));
}

struct AttendanceTest : testing::Test {
  AttendanceTest() { Game.Begin({.Fame = 1050, .Towers = 3}); }

  void Open() {
    Game.Press("Home/AttendanceButton");
    Game.RunSeconds(0.8);
  }
  void PressLastDay(const std::string& button) {
    auto& days = ContextOf<AttendanceWindowContext>()->PairedRewardItemContexts;
    EXPECT_TRUE(Finger::PressIn(*days[days.Count() - 1], button));
    Game.RunSeconds(0.3);
  }
  // Lets the clock run over into the next day of a time zone, with the game open.
  void PassMidnight(TimeSpan zone = {}) {
    Clock::Set((Clock::UtcNow() + zone).Midnight() + (24h - 2s - zone), zone);
    Game.RunSeconds(4, 0.25);
  }
  void ClaimAll() {
    SimulatedPlayer player(Game, {"AttendanceHabit", "CafePassHabit"});
    player.PlayUntil([&] {
      return UINavigation::IsCurrent(WindowName::Home) && !Game.IsShown("Home/AttendanceButton/Badge") &&
             !Game.IsShown("Home/CafePassButton/Badge");
    });
  }
  // Takes what the missions of the first days offer, and tells the cash that it brought.
  int ClaimMissions() {
    int cash = Save()->ResourceDataModel()->Cash;
    Game.RunSeconds(1.1);
    SimulatedPlayer(Game, {"MissionsHabit"}).PlayUntil([&] {
      return UINavigation::IsCurrent(WindowName::Home) && !Game.IsShown("Home/OnboardingQuest/Badge");
    });
    return Save()->ResourceDataModel()->Cash - cash;
  }

  LateGame Game;
};

TEST_F(AttendanceTest, NineDaysBringEachStampDailyTaskAndMissionOnce) {
  enum Arrival { First, Restart, Awake, AfterAGap, FarEast };
  const struct {
    Arrival How;
    int ClaimedDays, Run, Stamps;  // once all is taken
    int MissionCash;               // their days open 24 hours apart, not at midnight
  } days[] = {{First, 1, 1, 0, 150},   {Awake, 2, 2, 0, 0},   {Restart, 3, 0, 1, 170 + 150}, {Restart, 4, 1, 1, 0},
              {AfterAGap, 6, 1, 1, 0}, {FarEast, 7, 2, 1, 0}, {FarEast, 1, 0, 2, 0},         {Restart, 2, 1, 2, 0}};
  for (auto& [index, mission] : DataContainer::Instance()->OnboardingQuestDict)
    QuestManager::Instance()->SetOnboardingQuestValue(index, mission.Target());
  for (int visit = 0; auto& day : days) {
    SCOPED_TRACE(++visit);
    if (day.How == Awake) PassMidnight();
    if (day.How == FarEast) PassMidnight(9h);
    if (day.How == Restart || day.How == AfterAGap)
      Game.ComeBack(Clock::UtcNow().Midnight() + (day.How == AfterAGap ? 57h : 33h) - Clock::UtcNow());
    auto pass = [] { return Save()->PassDataModel()->CafePassModelDict.Find(Cafe); };
    EXPECT_TRUE(Game.IsShown("Home/AttendanceButton/Badge"));
    EXPECT_FALSE(pass()->GetMissionGranted(TipMission));
    EXPECT_EQ(pass()->GetMissionValue(TipMission), 0);
    EXPECT_EQ(pass()->PurchaseExpCount, 0);

    pass()->AddPurchaseExpCount(1);
    GameLogic::Pass().AddCafePassMissionValue(PassMissionType::CollectTip, 3);
    ASSERT_NO_THROW(ClaimAll());
    EXPECT_EQ(pass()->Exp, visit * 20);
    EXPECT_EQ(ClaimedDays(), day.ClaimedDays);
    EXPECT_EQ(Attendance().ConsecutiveAttendanceCountOfThisTerm(), day.Run);
    EXPECT_EQ(Attendance().ConsecutiveAttendanceStampCountOfThisTerm(), day.Stamps);
    EXPECT_EQ(ClaimMissions(), day.MissionCash);

    if (day.How != Restart) continue;
    Game.ComeBack(1h);
    EXPECT_FALSE(Game.IsShown("Home/AttendanceButton/Badge")) << "a second visit brings nothing";
    EXPECT_TRUE(pass()->GetMissionGranted(TipMission));
    EXPECT_EQ(Attendance().ConsecutiveAttendanceCountOfThisTerm(), day.Run);
    EXPECT_EQ(ClaimMissions(), 0);
  }
  EXPECT_TRUE(QuestManager::Instance()->IsFinishedOnboardingQuest());
}

TEST_F(AttendanceTest, TheGoldenCardPaysThePastDaysAndANewCardComesWhileTheWindowIsOpen) {
  Game.ComeBack(6 * 24h);
  Open();
  Game.Shot("attendance_week");
  int gems = Gems();
  PressLastDay("Free/Button");
  Game.Press("ReceiveItem/Confirm");
  EXPECT_EQ(Gems(), gems + 30);
  PressLastDay("Paid/Button");
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Tooltip") << "a locked one only tells its name";
  Game.ReachHome();

  Save()->ShopDataModel()->AddPurchaseCount(ProductId::AttendanceUpgrade);
  PassMidnight();
  EXPECT_EQ(ClaimedDays(), 7) << "the card waits for its golden side";
  Open();
  PressLastDay("Paid/Button");
  Game.Press("ReceiveItem/Confirm");
  EXPECT_EQ(Gems(), gems + 130);
  PassMidnight();
  EXPECT_EQ(ClaimedDays(), 0);
  Game.Expect("Attendance/Week", "1 / 7");
}

TEST_F(AttendanceTest, TenStampsAndAReturnAfterElevenDaysPayOnce) {
  Save()->AttendanceDataModel()->SetConsecutiveAttendanceStampCountOfThisTerm(10);
  for (int run = 0; run < 3; run++) Save()->AttendanceDataModel()->AddConsecutiveAttendanceCompletionCount();
  Game.ComeBack(10 * 24h);
  EXPECT_FALSE(Attendance().IsReturnUser());
  Game.ComeBack(11 * 24h);
  Open();
  Game.Press("ReceiveItem/Confirm");
  EXPECT_FALSE(Attendance().IsReturnUser());

  int tickets = Save()->ResourceDataModel()->SpecialGachaTicket;
  Game.Press("Attendance/Loyalty");
  Game.Shot("attendance_stamps");
  Game.Press("Attendance/Receive");
  Game.Press("Attendance/Receive");
  EXPECT_EQ(Save()->ResourceDataModel()->SpecialGachaTicket, tickets + 2);
  Game.PressBack();
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Attendance");
}

TEST_F(AttendanceTest, BadChartsDoNoHarm) {
  auto row = [](auto key, auto type) {
    return Json{{"Key", key}, {"RewardType", type}, {"RewardAmount", "2"}, {"RewardIndex", 0}};
  };
  AttendanceRewardChartPayload chart(
      "Card", {{"rows", {row("f1", "Gem"), row("f1", "Cash"), row("f2", "Soup"), row("", "Gem"), row("f3", "Gem")}}});
  EXPECT_EQ(chart.RewardCount(), 3);
  EXPECT_EQ(chart.FreeRewardDict.at(1).size(), 2);

  for (auto name : {"AttendancePassReward_v2", "AttendancePassReward_Debug_v5", "AttendancePassReward_v7b"})
    BackendManager::Instance()->ChartPayloadDict[name] = Json::object();
  EXPECT_EQ(AttendanceLogic::GetLatestRewardChartVersion(), 2);

  Attendance().GrantReward(1, false);
  Save()->AttendanceDataModel()->SetRewardChartVersion(9);
  Game.ComeBack(8 * 24h);
  Open();
  EXPECT_EQ(Attendance().RewardDaysCount(), 0);
  EXPECT_TRUE(Attendance().FindRewardItemModel(1, false)->IsGranted) << "nothing is reset";
}

const WindowWays AllWays({
    .Feature = "attendance",
    .Fame = 100,
    .Prepare =
        [](TestGame&, SaveSize size) {
          if (size != SaveSize::Huge) return;
          Save()->AttendanceDataModel()->SetConsecutiveAttendanceCountOfThisTerm(2);
          Save()->ShopDataModel()->AddPurchaseCount(ProductId::AttendanceUpgrade);
        },
    .Windows = {{WindowName::Attendance}},
});

}  // namespace
