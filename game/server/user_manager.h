#pragma once

#include "game/foundation/singleton.h"
#include "game/server/account_questions.h"
#include "game/server/login_failure.h"

// How linking an account ended. The game has to restart if it continues with the cafe that the platform's account
// already had, or if a later step of the sign-in failed.
struct FederationChange {
  bool IsSuccess = false;
  bool IsFirstLink = false;  // the guest's cafe now belongs to the account
  bool NeedsRestart = false;
  bool IsCancelled = false;  // both cafes stay as they are
};

// Decides how the player signs in: as the guest of this device, again with a platform's account, or, if neither is
// known any more, by asking. This is remembered in the preferences.
class UserManager : public Singleton<UserManager> {
 public:
  bool IsInitialized = false, IsLoggedIn = false;
  Event<LoginFailure> OnLoginFailed;  // tell the player why, then end or restart the game
  Event<std::string> OnTrouble;       // a message for the player; the game goes on
  Event<bool> OnBusyChanged;          // the account is changing, so touches must be blocked

  // Without an account, the player becomes a new guest, or `requestLogin` asks how to sign in.
  void Initialize(Action requestLogin);

  bool IsGuest() const;
  std::string Federation() const;  // "Google", "Apple" or empty
  std::string Person() const;      // identifies the player, whichever account the server gives them
  bool HasCafeInAccount() const;   // true if signed in with a platform's account, or signed out of one
  Answer<> Remember(bool isGuest, const std::string& federation);

  void GuestSignIn();
  void SignIn(AccountType type);
  Answer<FederationChange> ChangeToFederation(AccountType type, CafeQuestion whichCafe);
  void Logout();       // forgets the player; the next start asks how to sign in
  void NoteSignOut();  // call it after Logout, unless the account was deleted

 private:
  Task<> Guard(Task<> signIn);  // tells the player if it throws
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
