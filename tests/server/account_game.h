#pragma once

#include <gtest/gtest.h>

#include "services/faults.h"

#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_load_facade.h"
#include "game/server/user_manager.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/system/manage_account_window_context.h"
#include "tests/test_game.h"
#include "tests/wealth.h"

// A player who signs in and out and can always go on playing, whatever fails. Each account has its own amount of cash,
// which no other account may ever see.
struct AccountTest : testing::Test {
  TestGame Game;
  std::string Person = "Mocha", Choice = "Google",
              KeptCafe = "TwoCafes/Account/Keep";  // what the player answers when asked
  std::map<std::string, std::set<int>> Seen;       // cash by account

  bool IsHeir = false;  // a new account may continue with the cafe on the device
  bool WasAskedForCafe = false;

  void SetUp() override { Start(); }

  static std::string Account() { return BackendManager::UID(); }

  void Start() {
    Game.Boot(std::chrono::minutes(1));
    PlayOn();
  }

  void TryPress(const std::string& path) {
    try {
      Game.Press(path);
    } catch (const std::exception&) {
      Game.RunSeconds(0.3);  // the window is still opening
    }
  }

  // Answers whatever the game asks until the cafe is open. Faults end after a while.
  void PlayOn() {
    for (int i = 0; i < 600; i++) {
      if (i == 150) Faults::Clear();
      if (i > 150) std::this_thread::sleep_for(std::chrono::milliseconds(10));  // for the disk
      Game.RunSeconds(0.2);
      if (Program::IsQuitting())
        Game.Boot(std::chrono::minutes(1));
      else if (Game.IsShown("Confirm/Buttons/Confirm"))  // with two cafes, Confirm only leads back
        TryPress(Game.IsShown("ManageAccount/TwoCafes/Device") ? "Confirm/Buttons/Cancel" : "Confirm/Buttons/Confirm");
      else if (Game.IsShown("Card/" + Person))
        TryPress("Card/" + Person);
      else if (Game.IsShown("ManageAccount/SignInResume/Go"))
        TryPress("ManageAccount/SignInResume/Go");
      else if (Game.IsShown("ManageAccount/SignOutResume/Go"))
        TryPress("ManageAccount/SignOutResume/Go");
      else if (Game.IsShown("ManageAccount/TwoCafes/Device"))
        KeepCafe();
      else if (!UserManager::Instance()->IsLoggedIn && Game.IsShown("ManageAccount/SignIn/" + Choice))
        TryPress("ManageAccount/SignIn/" + Choice);
      else if (UserManager::Instance()->IsLoggedIn && SaveLoadFacade::IsSavable())
        return Look();
    }
    auto top = UINavigation::Current();
    FAIL() << "the player cannot go on: signed in " << UserManager::Instance()->IsLoggedIn << ", saving "
           << SaveLoadFacade::IsSavable() << ", on top is " << (top ? EnumName(top->WindowName) : "nothing");
  }

  void KeepCafe() {
    if (!std::exchange(WasAskedForCafe, true)) Game.Shot("two_cafes");
    TryPress("ManageAccount/" + KeptCafe);
  }

  void Look() {
    Faults::Clear();
    auto& own = Seen[Account()];
    if (own.empty() && IsHeir) own.insert(Cash());
    if (own.empty()) {
      EXPECT_EQ(Cash(), _newCash.value_or(Cash())) << "a new account begins with another one's cash";
      _newCash = Cash();
      own.insert(Cash());
    }
    EXPECT_TRUE(own.contains(Cash())) << Cash() << " is another account's cash";
  }

  void Earn() {
    Saved::Resources()->AddCash(_nextGain *= 2, {}, "");
    Seen[Account()].insert(Cash());
    Game.RunSeconds(0.2);
  }

  // Presses a button of the account window, without waiting for the result.
  void Ask(void (ManageAccountWindowContext::*press)(), const std::string& person = "Mocha") {
    Person = person;
    while (BackendManager::Instance()->IsSavingOrLoading() && !Program::IsQuitting()) Game.RunSeconds(0.1);
    auto window = ContextOf<ManageAccountWindowContext>();
    ManageAccountWindowContext::Open(AccountPopupType::SignIn);
    EXPECT_FALSE(window->ShowGuestSignInButton.Get()) << "a new guest would lose the cafe of the signed-in player";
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
