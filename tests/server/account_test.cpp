#include <gtest/gtest.h>

#include "services/faults.h"

#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_load_facade.h"
#include "game/server/user_manager.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/system/manage_account_window_context.h"
#include "tests/test_game.h"

namespace {

// A player who signs in and out, whatever fails, and always goes on playing. Each account knows its own cash: no other
// one may ever see it.
struct AccountTest : testing::Test {
  TestGame Game;
  std::string Person = "Mocha", Choice = "Google";  // what the player answers when asked
  std::map<std::string, std::set<int>> Seen;        // cash by account
  std::set<std::string> Ids;                        // whatever no log may show

  void SetUp() override { Start(); }
  ~AccountTest() override { Faults::Clear(); }

  static std::string Account() { return BackendManager::UID(); }
  static int Cash() { return SaveDataContainer::Instance()->ResourceDataModel()->Cash; }

  void Start() {
    Game.Boot(std::chrono::minutes(1));
    PlayOn();
  }

  void TryPress(const std::string& path) {
    try {
      Game.Press(path);
    } catch (const std::exception&) {
      Game.RunSeconds(0.3);  // it is still opening
    }
  }

  // Answers whatever the game asks until the cafe is there. What fails, fails for a while only.
  void PlayOn() {
    for (int i = 0; i < 600; i++) {
      if (i == 150) Faults::Clear();
      Game.RunSeconds(0.2);
      if (Program::IsQuitting())
        Game.Boot(std::chrono::minutes(1));
      else if (Game.IsShown("Confirm/Buttons/Confirm"))
        TryPress("Confirm/Buttons/Confirm");
      else if (Game.IsShown("Card/" + Person))
        TryPress("Card/" + Person);
      else if (Game.IsShown("ManageAccount/SignInResume/Go"))
        TryPress("ManageAccount/SignInResume/Go");
      else if (Game.IsShown("ManageAccount/SignOutResume/Go"))
        TryPress("ManageAccount/SignOutResume/Go");
      else if (!UserManager::Instance()->IsLoggedIn && Game.IsShown("ManageAccount/SignIn/" + Choice))
        TryPress("ManageAccount/SignIn/" + Choice + "/Button");
      else if (UserManager::Instance()->IsLoggedIn && SaveLoadFacade::IsSavable())
        return Look();
    }
    FAIL() << "the player cannot go on";
  }

  void Look() {
    Faults::Clear();
    Ids.insert(Account());
    Ids.insert(GameServer::GuestId());
    auto& own = Seen[Account()];
    if (own.empty()) {
      EXPECT_EQ(Cash(), _newCash.value_or(Cash())) << "a new account begins with another one's cash";
      _newCash = Cash();
      own.insert(Cash());
    }
    EXPECT_TRUE(own.contains(Cash())) << Cash() << " is another account's cash";
  }

  void Earn() {
    SaveDataContainer::Instance()->ResourceDataModel()->AddCash(_nextGain *= 2, {}, "");
    Seen[Account()].insert(Cash());
    Game.RunSeconds(0.2);
  }

  // The window's buttons, up to the answer.
  void Ask(void (ManageAccountWindowContext::*press)(), const std::string& person = "Mocha") {
    Person = person;
    auto window = WindowContextContainer::Instance()->Get<ManageAccountWindowContext>();
    ManageAccountWindowContext::Open(AccountPopupType::SignIn);
    window->WithdrawConfirmationText.Set(Account());
    ((*window).*press)();
  }
  void SignIn(const std::string& person) {
    Ask(&ManageAccountWindowContext::PressGoogleSignInConfirmButton, person);
    Finish();
  }
  void SignOut() {
    Ask(&ManageAccountWindowContext::PressSignOutConfirmButton);
    Finish();
  }
  void Withdraw() {
    Ask(&ManageAccountWindowContext::PressWithdrawConfirmButton);
    Finish();
  }
  void Finish() {
    for (int i = 0; i < 10; i++) {
      Game.RunSeconds(0.1);
      if (Game.IsShown("Card/" + Person)) TryPress("Card/" + Person);
    }
    PlayOn();
  }

 private:
  int _nextGain = 1;
  std::optional<int> _newCash;
};

TEST_F(AccountTest, AGuestKeepsTheCafeThroughLinkSignOutAndReturn) {
  auto guest = Account();
  Earn();
  auto cash = Cash();
  SignIn("Mocha");
  EXPECT_EQ(Account(), guest);
  EXPECT_FALSE(UserManager::Instance()->IsGuest());
  EXPECT_EQ(GameServer::GuestId(), "");
  Start();
  EXPECT_EQ(std::pair(Account(), Cash()), std::pair(guest, cash));

  Choice = "Guest";
  SignOut();
  EXPECT_NE(Account(), guest);
  SignIn("Mocha");  // has a game of its own, which goes on
  EXPECT_EQ(std::pair(Account(), Cash()), std::pair(guest, cash));
}

}  // namespace
