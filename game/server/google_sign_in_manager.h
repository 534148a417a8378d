#pragma once

#include "game/foundation/singleton.h"

// Signs in to the phone's Google account, for the token that the game server asks for. The id outlives the run.
class GoogleSignInManager : public Singleton<GoogleSignInManager> {
 public:
  static constexpr auto UserIdKey = "GOOGLE_ID";

  bool IsLoggedIn = false;
  bool IsCancelled = false;  // the last sign-in, by the player
  std::string Token;
  static std::string UserId();
  static void SetUserId(const std::string& id);

  // True: Token and UserId are that account's. One that is stopped, also by the next one, answers false.
  Answer<bool> SignIn();
  Answer<bool> SignInSilently();  // asks the player only when that fails
  Answer<bool> QuickLogin();      // never asks the player
  void StopSignInProcess();
  void OnLogin(const std::string& token, const std::string& id);

  void SignOut();  // of the device's account
  void ResetLoginPayload();

 private:
  Answer<bool> Start(bool isSilent, bool mayAsk = true);
  Task<> Authenticate(bool isSilent, bool mayAsk, Answer<bool> answer);

  std::optional<Answer<bool>> _running;
};
