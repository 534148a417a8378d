#pragma once

#include "game/foundation/singleton.h"

// Signs in to the phone's Google account, to get a token for the game server. Its id is kept in the preferences.
class GoogleSignInManager : public Singleton<GoogleSignInManager> {
 public:
  static constexpr auto UserIdKey = "GOOGLE_ID";

  bool IsLoggedIn = false;
  bool IsCancelled = false;  // the player cancelled the last sign-in
  std::string Token;
  static std::string UserId();
  static void SetUserId(const std::string& id);

  // On success, Token and UserId are those of the account. A stopped or replaced sign-in returns false.
  Answer<bool> SignIn();
  Answer<bool> SignInSilently();  // asks the player only if that fails
  Answer<bool> QuickLogin();      // never asks the player
  void StopSignInProcess();
  void OnLogin(const std::string& token, const std::string& id);

  void SignOut();  // on the device
  void ResetLoginPayload();

 private:
  Answer<bool> Start(bool isSilent, bool mayAsk = true);
  Task<> Authenticate(bool isSilent, bool mayAsk, Answer<bool> answer);

  std::optional<Answer<bool>> _running;
};
