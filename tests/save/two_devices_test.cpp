/*
 * Plays one account on two devices, "player" and "tablet", and checks which progress survives when
 * they have gone separate ways. Switching means naming the device in Game.Player and starting the
 * game again, so the order of earning, switching and comparing Cash() decides what a test proves.
 * WasAskedForCafe tells whether the player had to choose between two cafes.
 */
#include "services/game_server_store.h"

#include "tests/server/account_game.h"
#include "texts/Backend.h"

namespace {

// A player with two devices, who takes the first one along on the train.
struct TwoDevicesTest : AccountTest {
  // Both devices know the account before a test begins, and "player" is the one in hand. The flag
  // is cleared last, so that a question during these sign-ins does not count.
  void SetUp() override {
    AccountTest::SetUp();
    SignIn("Mocha");
    GoOnWith("tablet");
    SignIn("Mocha");
    GoOnWith("player");
    WasAskedForCafe = false;
  }
  void GoOnWith(const std::string& device) {
    Game.Player = device;
    Start();
  }
  int EarnOffline() {
    Faults::Fail("Device.IsOnline");
    Earn();
    return Cash();
  }
};

TEST_F(TwoDevicesTest, ThePlayerChoosesIfBothHaveNewProgress) {
  for (auto kept : {"Device", "Account"}) {
    SCOPED_TRACE(kept);
    KeptCafe = fmt::format("TwoCafes/{}/Keep", kept);
    int onTrain = EarnOffline();
    GoOnWith("tablet");
    Earn();
    // Twice here against once on the train, so that the cash can tell which cafe was kept.
    Earn();
    int atHome = Cash();
    EXPECT_FALSE(WasAskedForCafe);
    GoOnWith("player");
    // Reads and clears the flag in one step: the check below and the second pass need it to be
    // false again.
    EXPECT_TRUE(std::exchange(WasAskedForCafe, false));
    EXPECT_EQ(Cash(), kept == std::string("Device") ? onTrain : atHome);
    int cash = Cash();
    GoOnWith("tablet");
    EXPECT_EQ(Cash(), cash);
    GoOnWith("player");
    EXPECT_EQ(Cash(), cash);
    EXPECT_FALSE(WasAskedForCafe) << "the player is asked only once";
  }
}

TEST_F(TwoDevicesTest, ThePlayerIsNotAskedIfOneHasNoNewProgress) {
  int onTrain = EarnOffline();
  GoOnWith("tablet");
  Game.RunSeconds(60);
  GoOnWith("player");
  EXPECT_EQ(Cash(), onTrain);
  GoOnWith("tablet");
  EXPECT_EQ(Cash(), onTrain);
  EXPECT_FALSE(WasAskedForCafe);
}

// The second device starts before the first one has a new cafe.
TEST_F(TwoDevicesTest, ADeletedCafeStaysGoneOnBothDevices) {
  GoOnWith("tablet");
  Earn();
  GoOnWith("player");
  auto account = Account();
  Ask(&ManageAccountWindowContext::PressWithdrawConfirmButton);
  while (!GameServer::UserRow().empty()) Program::Step(0.03);
  // The tablet was last played with the deleted account, and its start must not bring that account
  // back.
  GoOnWith("tablet");
  EXPECT_NE(Account(), account);
}

TEST_F(TwoDevicesTest, ADeviceKeepsItsCafeWhenAnotherOneSignsIn) {
  int here = EarnOffline();
  Faults::Fail("GameServer.SignIn", {}, true);  // as if the next sign-in came from another device
  GameServer::SignIn(AccountType::Google, "Google:Mocha");
  Faults::Clear();
  // The changed gems give the game something to save, and the notice is expected within the next
  // second.
  Saved::Resources()->AddGem(0, 1, {}, "");
  Game.RunSeconds(1);
  Game.Expect("Confirm/Title", ScriptLocalization::Backend::Device_Found());
  Game.Press("Confirm/Buttons/Confirm");
  EXPECT_TRUE(Program::IsQuitting());
  Start();
  EXPECT_EQ(Cash(), here);
}

// The cafe goes on earning behind the notice, perhaps all night.
TEST_F(TwoDevicesTest, ProgressDuringMaintenanceIsKeptUnlessTheOtherDeviceWentOn) {
  for (bool hasOtherGoneOn : {false, true}) {
    // The amounts differ because coins kept in the first pass are still there in the second and
    // could satisfy the comparison with >= by themselves.
    BigNumber earned(1, hasOtherGoneOn ? 4 : 3);
    Faults::Fail("GameServer.Write", {{"Fault", "Maintenance"}});
    SaveLoadFacade::Backup(true, true);
    Game.RunSeconds(1);
    Game.Expect("Confirm/Title", ScriptLocalization::Backend::Server_Closed());
    Faults::Clear();
    Saved::CurrentCafe()->AddCoin(earned);
    Game.Run(30);
    if (hasOtherGoneOn) {
      GoOnWith("tablet");
      Earn();
    }
    // Read on the device that played last: the tablet if it went on, otherwise still the first
    // one.
    int cash = Cash();
    GoOnWith("player");
    EXPECT_EQ(Cash(), cash);
    EXPECT_EQ(Saved::CurrentCafe()->Coin >= earned, !hasOtherGoneOn);
    EXPECT_FALSE(WasAskedForCafe);
  }
}

// An older game may not understand what a newer one has saved.
TEST_F(TwoDevicesTest, ASaveOfANewerGameAsksForAnUpdateAndStaysUnchanged) {
  auto rows = [owner = GameServer::UserRow()](const std::string& table) {
    return GameServerStore(GameServer::Folder()).Rows(table, owner, 1).at(0);
  };
  // The game ends before its rows are changed, so that it cannot write over them.
  Program::End();
  auto user = rows("UserData"), managers = rows("ManagerData");
  GameServerStore server(GameServer::Folder());
  user["vsn"] = "1.7.1";
  managers["mgr_mdls"] = {{{"idx", 99999}, {"lvl", 1}, {"exp", 0}}};
  server.Update("UserData", user["owner_inDate"], user["inDate"], user);
  server.Update("ManagerData", managers["owner_inDate"], managers["inDate"], managers);
  // Read back after the update, so that the comparison below is between two rows that came from
  // the store in the same way.
  auto stored = rows("ManagerData");
  for (auto device : {"player", "tablet"}) {
    Game.Player = device;
    Game.Boot(std::chrono::minutes(1));
    for (int i = 0; i < 300 && !Game.IsShown("Confirm/Buttons/Confirm"); i++) Game.RunSeconds(0.2);
    Game.Shot("newer_save");
    Game.Expect("Confirm/Title", ScriptLocalization::Backend::ForceUpdate_T());
    Game.Press("Confirm/Buttons/Confirm");
    EXPECT_TRUE(Program::IsQuitting());
    EXPECT_EQ(rows("ManagerData"), stored);
    EXPECT_EQ(rows("UserData")["vsn"], "1.7.1");
  }
}

}  // namespace
