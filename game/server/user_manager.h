#pragma once

#include "game/foundation/singleton.h"
#include "game/server/account_questions.h"
#include "game/server/login_failure.h"

// How an account link ended. The game has to begin anew when the platform's account had a game of its own, which goes
// on now, or when the server did not get as far as the game needs.
struct FederationChange {
  bool IsSuccess = false;
  bool IsFirstLink = false;  // the guest's game is the account's now
  bool NeedsRestart = false;
  bool IsCancelled = false;  // the player would rather leave both cafes as they are
};

// Decides how the player signs in: as the guest of this device, again with a platform's account, or, when that is not
// known any more, by asking. What it decides by stays in the preferences.
class UserManager : public Singleton<UserManager> {
 public:
  bool IsInitialized = false, IsLoggedIn = false;
  Event<LoginFailure> OnLoginFailed;  // the player has to hear why, and the game to end or begin anew
  Event<std::string> OnTrouble;       // worth a word to the player, and the game goes on
  Event<bool> OnBusyChanged;          // the account changes: nothing may be touched

  // Without an account the player is a new guest, or is asked by `requestLogin`.
  void Initialize(Action requestLogin);

  bool IsGuest() const;
  std::string Federation() const;  // "Google", "Apple" or empty
  std::string Person() const;      // who that is, whatever account the server gives them
  bool HasCafeInAccount() const;   // of a player who has signed out, or has to sign in again
  Answer<> Remember(bool isGuest, const std::string& federation);

  void GuestSignIn();
  void SignIn(AccountType type);
  Answer<FederationChange> ChangeToFederation(AccountType type, CafeQuestion whichCafe);
  void Logout();       // forgets the player; the next start asks how to sign in
  void NoteSignOut();  // afterwards, unless the account is deleted

 private:
  Task<> Guard(Task<> signIn);  // tells the player what it throws
  Task<> ChooseLogin();
  static Task<bool> HadPlatformAccount();
  Task<> SignInAsGuest();
  Task<> SignInAgain(AccountType type);
  Task<> SignInWithPlatform(AccountType type, bool isSilent = false);
  Task<> Finish(Answer<LoginResult> login);
  Task<FederationChange> Link(AccountType type, CafeQuestion whichCafe);
  Task<FederationChange> LinkWith(AccountType type, std::string token, CafeQuestion whichCafe);
  void OnLoginFailure(const LoginFailure& failure);
  void SetNeedRequestSignIn(bool isNeeded);
  Task<> TakeOverDevice();
  static Task<bool> HasLeft(std::string account);
  void DeleteLocalDataExceptLoginInfo();

  Action _requestLogin;
};
