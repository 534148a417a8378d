/*
 * Plays the mastery windows on a late-game save and checks when an upgrade is paid, refused,
 * stopped and finished. Practice is added straight to the save, while most upgrades are started
 * through the buttons a player would press, so cash can be compared before and after. A restart
 * with time away stands for the closed game in which an upgrade ends. The last test leaves the
 * whole path to the simulated player.
 */
#include <gtest/gtest.h>

#include "game/devtools/habit.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/windows/mastery/mastery_info_window_context.h"
#include "tests/balance.h"
#include "tests/fame_for.h"
#include "tests/late_game.h"
#include "tests/simulated_player.h"
#include "tests/wealth.h"

namespace {

class MasteryTest : public testing::Test {
 protected:
  void SetUp() override {
    Game.Begin({.Fame = FameFor(ContentType::Manager), .Towers = 2});
    Item::AddItem({ItemType::Cash, 100});
  }

  // Leaves the info window of this mastery on top, with 10,000 practice added. An info window that
  // is already current is popped first, so that repeated calls replace it instead of stacking
  // windows.
  void OpenPractised(int mastery) {
    Saved::Masteries()->UnlockMastery(mastery);
    Saved::Masteries()->AddMasteryExp(mastery, 10'000);
    if (UINavigation::IsCurrent(WindowName::MasteryInfo)) UINavigation::Pop();
    MasteryInfoWindowContext::Open(mastery);
    Game.RunSeconds(0.5);
  }

  LateGame Game;
};

TEST_F(MasteryTest, AnUpgradeEndsWhileTheGameIsClosedAndIsShownOnce) {
  EXPECT_TRUE(NotificationContainerContext::IsActive(BadgeType::Mastery));
  Game.OpenApp(AppType::Mastery);
  Game.Shot("mastery_locked");
  Game.Reach("Mastery/Unlock");
  // The level is zero until a mastery is unlocked, so this finds which of the two the press has
  // unlocked.
  int first = Saved::Masteries()->GetMasteryLevel(MasteryId::MakeOrder) ? MasteryId::MakeOrder : MasteryId::Crew;
  auto goal = Tables()->MasteryDict.at(first).at(1);
  int cash = Cash();
  Game.Reach("Mastery/Masteries/Open");
  Game.Reach("MasteryInfo/Goal/Upgrade");
  EXPECT_EQ(Cash(), cash) << "there was no practice";
  Saved::Masteries()->AddMasteryExp(first, goal.LevelUpCondition);
  Game.Reach("MasteryInfo/Goal/Upgrade");
  EXPECT_EQ(Cash(), cash - goal.LevelUpCost);
  Game.Shot("mastery_running");
  Game.PressBack();
  Game.Shot("mastery_list");

  // One second away is too short for the upgrade to end, so the practice added next meets a
  // mastery that is still being upgraded.
  Game.Restart(std::chrono::seconds(1));
  {
    Listener phone;
    phone.Listen(*MasteryModel::OnLevelUpAvailable, [=](int mastery) { EXPECT_NE(mastery, first) << "is learnt"; });
    Saved::Masteries()->AddMasteryExp(first, goal.LevelUpCondition);
  }
  // LevelUpTime is in minutes. With 5, the game stays closed for 6, and the upgrade is over at the
  // start.
  Game.Restart(std::chrono::minutes(goal.LevelUpTime + 1));
  Game.RunSeconds(2);
  EXPECT_EQ(Saved::Masteries()->GetMasteryLevel(first), 2);
  Game.OpenApp(AppType::Mastery);
  Game.Reach("LevelUp/Confirm");
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Mastery");
  // Confirming only shows the new level. A 3 here would mean that it was granted twice.
  EXPECT_EQ(Saved::Masteries()->GetMasteryLevel(first), 2);
}

TEST_F(MasteryTest, OnlyOneUpgradeRunsAndNoneIsPaidAfterTheLastLevel) {
  OpenPractised(MasteryId::HandDrip);
  // An unlocked mastery has level 1, so four upgrades bring it to level 5.
  for (int level = 1; level < 5; level++) Saved::Masteries()->UpgradeMastery(MasteryId::HandDrip);
  auto info = ContextOf<MasteryInfoWindowContext>();
  int cash = Cash();
  OpenPractised(MasteryId::Crew);
  OpenPractised(MasteryId::HandDrip);
  Game.Shot("mastery_last");
  info->Upgrade();
  EXPECT_EQ(Cash(), cash);

  OpenPractised(MasteryId::Crew);
  Game.Reach("MasteryInfo/Goal/Upgrade");
  OpenPractised(MasteryId::HandDrip);
  // The window shows a mastery that is not being upgraded, so stopping must not even ask for
  // confirmation.
  info->StopUpgrade();
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "MasteryInfo");
  OpenPractised(MasteryId::Manager);
  Game.Reach("MasteryInfo/Goal/Upgrade");
  EXPECT_EQ(info->UpgradingMasteryIndex(), MasteryId::Crew);
  EXPECT_FALSE(NotificationContainerContext::IsActive(BadgeType::Mastery)) << "another upgrade is running";

  OpenPractised(MasteryId::Crew);
  Game.Reach("MasteryInfo/Hurry");
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "ShortCut");
  Game.PressBack();
  Game.Reach("MasteryInfo/Stop");
  Game.Reach("Confirm/Contents/Buttons/Confirm");
  EXPECT_FALSE(info->UpgradeTimer());
  // Only the upgrade of Crew was paid, and stopping it gives nothing back.
  EXPECT_EQ(Cash(), cash - Tables()->MasteryDict.at(MasteryId::Crew).at(1).LevelUpCost);
}

TEST_F(MasteryTest, TheSimulatedPlayerLearnsAndUpgrades) {
  Saved::Masteries()->AddMasteryExp(MasteryId::Manager,
                                    Tables()->MasteryDict.at(MasteryId::Manager).at(1).LevelUpCondition);
  SimulatedPlayer(Game, {"MasteryHabit", "PopupHabit"}).PlayUntil([] {
    // The index is 0 while no upgrade runs.
    return MasteryUpgradeContext::UpgradingMasteryIndex() != 0;
  });
}

}  // namespace
