/*
 * Drives the Google and Apple sign-in managers through cards that stand in for the platform's
 * account chooser. A test starts a sign-in, Choose presses a card, and the result is then read.
 * Stored ids are compared across a restart or changing credential states.
 */
#include "game/server/google_sign_in_manager.h"
#include "game/server/siwa_manager.h"
#include "tests/services/stand_in_test.h"

namespace {

struct PlatformAccountsTest : StandInTest {
  static void Choose(const std::string& person) {
    Run(1);
    PlayScript::Press("Card/" + person);
    Run(1);
  }
};

TEST_F(PlatformAccountsTest, AFailedSilentSignInAsksThePlayerAndTheIdSurvivesARestart) {
  // Kept pending rather than awaited, because it can finish only after a card is pressed.
  auto signIn = GoogleSignInManager::Instance()->SignInSilently();
  Choose("Biscuit");
  EXPECT_TRUE(signIn.Get());
  auto id = GoogleSignInManager::UserId();
  Start("player");
  EXPECT_NE(id, "");
  EXPECT_EQ(GoogleSignInManager::UserId(), id);
  EXPECT_EQ(GoogleSignInManager::Instance()->Token, "");
  EXPECT_TRUE(Await(GoogleSignInManager::Instance()->SignInSilently()));
  signIn = GoogleSignInManager::Instance()->SignIn();
  Choose("Cancel");
  EXPECT_FALSE(signIn.Get());
}

TEST_F(PlatformAccountsTest, OnlyARevokedCredentialLosesItsStoredId) {
  Faults::Fail("Device.Platform", "iPhone");
  auto apple = SIWAManager::Instance();
  EXPECT_FALSE(Await(apple->CheckCredentialState())) << "no id yet";
  apple->Login();
  Choose("Mocha");
  EXPECT_EQ(apple->Nonce.size(), 64u);
  EXPECT_TRUE(Await(apple->CheckCredentialState()));
  struct Case {
    Json State;
    bool IsValid, KeepsId;
  };
  // Revoked has to come last: it erases the id that the earlier rows still need.
  for (auto& row : {Case{"Transferred", true, true}, Case{nullptr, false, true}, Case{"Revoked", false, false}}) {
    Faults::Fail("Accounts.CheckCredential", row.State);
    EXPECT_EQ(Await(apple->CheckCredentialState()), row.IsValid) << row.State;
    EXPECT_EQ(!SIWAManager::ID().empty(), row.KeepsId) << row.State;
  }
}

}  // namespace
