/*
 * Checks the onboarding missions from three sides: played through the window, day by day with a
 * shifted clock, and by reporting progress straight to QuestManager. A mission first has to be
 * cleared by its value and is then granted, which pays its reward once; when the missions of a day
 * are claimed, its final present follows. The badge on the home screen shows that something can be
 * claimed, so the tests use it to tell when they are done. The rules test at the end needs no
 * screen and works on the saved towers.
 */
#include <gtest/gtest.h>

#include "game/progression/quests/quest_manager.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/server/user_manager.h"
#include "game/ui/windows/quests/onboarding_quest_window_context.h"
#include "tests/balance.h"
#include "tests/boxes/box_steps.h"
#include "tests/fame_for.h"
#include "tests/late_game.h"
#include "tests/on_screen.h"
#include "tests/rule_test.h"
#include "tests/simulated_player.h"
#include "tests/wealth.h"

using namespace std::chrono_literals;

namespace {

struct OnboardingQuestTest : testing::Test {
  static inline const int Unlocked = FameFor(ContentType::OnboardingQuest);
  LateGame Game;

  static QuestManager& Quests() { return *QuestManager::Instance(); }
  // Returns the first mission of the type in table order. A type without a mission throws, so that
  // a test cannot go on with an index that belongs to something else.
  static int IndexOf(OnboardingMission type) {
    for (auto& [index, mission] : DataContainer::Instance()->OnboardingQuestDict)
      if (mission.QuestType == type) return index;
    throw std::runtime_error("no mission is of the type " + EnumName(type));
  }
  static bool IsCleared(OnboardingMission type) { return Quests().IsOnboardingQuestMissionCleared(IndexOf(type)); }
  void Open() {
    Game.Press("Home/OnboardingQuest/Button");
    Game.RunSeconds(0.5);
  }
};

TEST_F(OnboardingQuestTest, AMissionIsDoneInTheCafeAndPaidOnce) {
  Game.Begin({.Fame = Unlocked});
  EXPECT_FALSE(Game.IsShown("Home/OnboardingQuest/Badge"));
  // The mission asks for two empty tip boxes, so the badge may appear only after the second round.
  // Each round lets enough time pass to fill the box again.
  for (int i = 0; i < 2; i++) {
    LetTimePass(Game, FillingTimes().Tips);
    Game.Press("Home/TipBox/Button");
    Game.RunSeconds(2.2);
    Game.Press("TipBox/Plain/Get");
    Game.ReachHome();
  }
  EXPECT_TRUE(Game.IsShown("Home/OnboardingQuest/Badge"));
  Open();
  Game.Shot("missions_one_done");
  Game.Expect("OnboardingQuest/Missions/Opens",
              fmt::format("🔒 Opens at {} fame (Cafe 2)", FameFor(ContentType::Manager)));
  Game.Expect("OnboardingQuest/Missions/Title", "Empty the tip box 2×");
  int cash = Cash();
  // The cell and the position of its button are kept from before the grant, because the list may
  // change afterwards. The second touch lands on the same spot of the screen, while the later call
  // goes to the same mission; neither may pay again.
  auto mission = ContextOf<OnboardingQuestWindowContext>()->Missions[0];
  auto button = OnScreen("OnboardingQuest/Missions/Grant").Position();
  Game.Press("OnboardingQuest/Missions/Grant");
  Game.RunSeconds(1);
  PlayScript::Touch(button);
  Game.RunSeconds(1);
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::OnboardingQuest)) << "the second tap hits no other mission";
  Game.Shot("missions_one_taken");
  mission->PressGrantButton();
  EXPECT_EQ(Cash(), cash + Tables()->OnboardingQuestDict.at(IndexOf(OnboardingMission::GetTipBox)).Rewards[0].Amount);
  Game.ComeBack(1min);
  EXPECT_TRUE(Quests().IsOnboardingQuestMissionGranted(IndexOf(OnboardingMission::GetTipBox)));
  EXPECT_FALSE(Game.IsShown("Home/OnboardingQuest/Badge"));

  Open();
  EXPECT_FALSE(Game.IsShown("OnboardingQuest/Missions/Grant"));
  // The value is changed while the window is open, and nothing is pressed before the check, so the
  // list has to notice it by itself within 1.1 seconds.
  Quests().SetOnboardingQuestValue(ContextOf<OnboardingQuestWindowContext>()->Missions[0]->MissionIndex(), 99);
  Game.RunSeconds(1.1);
  EXPECT_TRUE(Game.IsShown("OnboardingQuest/Missions/Grant")) << "the open list is updated";
}

TEST_F(OnboardingQuestTest, EachDayOpensADayLaterAndTheLastPresentHidesTheMissions) {
  Game.Begin({.Fame = Unlocked});
  // All missions of all days are filled at the start, so only the passing of time holds back the
  // later ones.
  for (auto& [index, mission] : DataContainer::Instance()->OnboardingQuestDict)
    Quests().SetOnboardingQuestValue(index, 99);
  auto claimAll = [&] {
    // The player claims until the home screen is on top without a badge, which means that nothing
    // is left to claim for now.
    SimulatedPlayer(Game, {"MissionsHabit"}).PlayUntil([&] {
      return UINavigation::IsCurrent(WindowName::Home) && !Game.IsShown("Home/OnboardingQuest/Badge");
    });
  };
  for (int day = 1; day <= QuestManager::OnboardingDays; day++) {
    SCOPED_TRACE(day);
    Game.RunSeconds(0.2);
    claimAll();
    EXPECT_TRUE(Quests().HasReceivedAllOnboardingChapterRewards(day));
    EXPECT_TRUE(Quests().IsOnboardingQuestFinalRewardGranted(day));
    if (day == QuestManager::OnboardingDays) break;
    // After 23 hours the next day must still be locked. One more hour, set on the clock while the
    // window is open, completes the 24 and unlocks it without opening the window again.
    Game.ComeBack(23h);
    Open();
    Game.Press(fmt::format("OnboardingQuest/Day{}", day + 1));
    Game.Shot(fmt::format("missions_locked_{}", day + 1));
    EXPECT_FALSE(Game.IsShown("OnboardingQuest/Missions/Grant"));
    Clock::Set(Clock::UtcNow() + 1h, TimeSpan(0));
    Game.RunSeconds(1.1);
    EXPECT_TRUE(Game.IsShown("OnboardingQuest/Missions/Grant")) << "the next day has begun while the window is open";
    Game.Shot(fmt::format("missions_open_{}", day + 1));
  }
  EXPECT_FALSE(Game.IsShown("Home/OnboardingQuest"));
  EXPECT_TRUE(Saved::Managers()->ManagerModelDict.Has(12000));
  EXPECT_TRUE(Saved::Resources()->SkinDict.contains(10000));

  // Players who finished before a present was replaced can still claim the new one.
  Saved::Quests()->SetOnboardingQuestFinalRewardGranted(Quests().GetOnboardingQuestFinalRewardItemKey(2), false);
  Game.RunSeconds(0.5);
  EXPECT_TRUE(Game.IsShown("Home/OnboardingQuest/Badge"));
  claimAll();
  EXPECT_FALSE(Game.IsShown("Home/OnboardingQuest"));
}

TEST_F(OnboardingQuestTest, SomeMissionsCountOnlyWhatTheyName) {
  using enum OnboardingMission;
  constexpr int pip = 10000, crumb = 11001;
  Game.Begin({.Fame = Unlocked, .Towers = 11});
  // None of these reports may clear a mission: general ones without a detail, the wrong manager,
  // 6999 fame where the medal takes 7000, and 1 where the manager mission takes 2. The second
  // round below gives the smallest values that do count.
  for (auto type : {GetManager, GetMedal, UpgradeManyTower}) Quests().AddOnboardingQuestMissionValue(type, 99);
  Quests().AddOnboardingQuestGetManagerMissionValue(pip);
  Quests().AddOnboardingQuestGetMedalMissionValue(6999, 1);
  Quests().AddOnboardingQuestUpgradeManagerMissionValue(1);
  for (auto type : {GetManager, GetMedal, UpgradeManyTower, UpgradeManager}) EXPECT_FALSE(IsCleared(type));

  Quests().AddOnboardingQuestGetManagerMissionValue(crumb);
  Quests().AddOnboardingQuestGetMedalMissionValue(7000, 1);
  Quests().AddOnboardingQuestUpgradeManagerMissionValue(2);
  // The levels are written straight into the models, which reports nothing to the missions, so the
  // call below makes the manager look at the towers again.
  for (auto tower : Tower::GetAll<Tower>()) tower->Model()->Level = 60;
  Tower::GetTower(TowerId::Water, 0)->Model()->Level = 59;  // the other water tower is enough
  Quests().AddOnboardingQuestUpgradeTowerMissionValue();
  for (auto type : {GetManager, GetMedal, UpgradeManyTower, UpgradeManager}) EXPECT_TRUE(IsCleared(type));

  for (auto& [index, mission] : DataContainer::Instance()->OnboardingQuestDict) {
    auto cell = Make<OnboardingQuestCellContext>(mission);
    cell->Refresh();
    EXPECT_NE(cell->Title.Get(), "") << index;
    if (mission.QuestType == GetManager) EXPECT_EQ(cell->Title.Get(), "Meet Crumb");
    if (mission.QuestType == GetMedal) EXPECT_EQ(cell->Title.Get(), "Earn a gold medal in Cafe 2");
    if (mission.QuestType == OpenNewCafe) EXPECT_EQ(cell->Title.Get(), "Open Cafe 3");
  }

  UserManager::Instance()->Remember(false, "Google");
  // The sign-in is only remembered by the user manager; initialising the missions is what carries
  // it over to the one for logging in.
  Quests().InitializeOnboardingQuest();
  EXPECT_TRUE(IsCleared(DoLogin)) << "signing in counts early, as it cannot be repeated";
}

struct OnboardingQuestRules : RuleTest {};

TEST_F(OnboardingQuestRules, AReachedTowerLevelStillCountsAfterARenovation) {
  auto& quests = *QuestManager::Instance();
  // The projection compares the type of each entry, and the result is a copy of the first mission
  // that matches.
  auto mission = std::ranges::find(Tables()->OnboardingQuestDict, OnboardingMission::UpgradeManyTower, [](auto& entry) {
                   return entry.second.QuestType;
                 })->second;
  EnterSecondCafe();
  quests.InitializeOnboardingQuest();
  // Each condition is a build index. Its towers are raised and then all levels are reset before
  // the check, so HasReachedTower cannot rely on the current level. The mission must stay open
  // until the last condition has had its turn.
  for (int buildIndex : mission.Conditions) {
    EXPECT_FALSE(quests.IsOnboardingQuestMissionCleared(mission.QuestIndex));
    auto& order = Tables()->BuildOrderDict.at(buildIndex);
    for (auto& tower : Saved::Towers()->TowerModelDict)
      if (tower.TowerIndex == order.TowerIndex) Saved::Towers()->LevelUpTower(tower.Seat, mission.Condition_0);
    for (auto& tower : Saved::Towers()->TowerModelDict) Saved::Towers()->ResetTowerLevel(tower.Seat);
    EXPECT_TRUE(quests.HasReachedTower(mission, buildIndex));
  }
  EXPECT_TRUE(quests.IsOnboardingQuestMissionCleared(mission.QuestIndex));
}

}  // namespace
