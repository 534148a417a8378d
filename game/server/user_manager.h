#pragma once

#include "game/foundation/singleton.h"
#include "game/server/backend_manager.h"

// How an account link ended. Without `IsFirstLink` the platform's account had a game of its own, which goes on now.
struct FederationChange {
  bool IsSuccess = false, IsFirstLink = false;
};

// Decides how the player signs in: as the guest of this device, again with a platform's account, or, when that is not
// known any more, by asking. What it decides by stays in the preferences.
class UserManager : public Singleton<UserManager> {
 public:
  bool IsLoggedIn = false;

  // Without an account the player is a new guest, or is asked by `requestLogin`.
  void Initialize(Action requestLogin);

  bool IsGuest() const;
  std::string Federation() const;  // "Google", "Apple" or empty
  void SetNeedRequestSignIn(bool isNeeded);

  void GuestSignIn();
  void SignIn(AccountType type);
  Answer<FederationChange> ChangeToFederation(AccountType type);
  void Logout(bool isDeletePreferences);
  void DeleteLocalDataExceptLoginInfo();  // before the game of another account begins

  enum class LoginFailReason {
    RestartRequested,
    QuitRequested,
    ServerClosed,
    VersionUpdateRequired,
    AccessTokenNotValid,
    DeviceTimeManipulated,
    AccountWithdrawn
  };

 private:
  Task<> Login();
  Task<> SignInWithPlatform(AccountType type);
  Task<> Finish(Answer<LoginResult> login);
  Task<FederationChange> Link(AccountType type);
  void OnLoginFailure(LoginFailReason reason, const std::string& title = "", const std::string& text = "");
  Task<> TellFailure(LoginFailReason reason, std::string title, std::string text);
  void Remember(bool isGuest, const std::string& federation, const std::string& platformId = "");

  Action _requestLogin;
};
