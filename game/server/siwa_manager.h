#pragma once

#include "game/foundation/singleton.h"

// Signs in with the phone's Apple account, where the phone has such. The id outlives the run.
class SIWAManager : public Singleton<SIWAManager> {
 public:
  static constexpr auto IdKey = "SIWA_ID";

  bool IsLoggedIn = false;
  bool IsCancelled = false;     // the last sign-in, by the player
  bool IsAutoLoggedIn = false;  // the last check has found the stored id still allowed
  std::string Token;
  std::string RawNonce, Nonce, AuthState;  // of the running request: an answer with another state is refused
  static std::string ID();
  static void SetID(const std::string& id);

  Answer<bool> Login();
  Answer<bool> QuickLogin();  // without asking the player
  void Logout();

  Answer<bool> CheckCredentialState();             // may the stored id still sign in?
  Answer<bool> CheckCredentialStateDoneConfirm();  // IsAutoLoggedIn, once no check runs

  static std::string GenerateNonce(const std::string& rawNonce);

 private:
  Task<bool> SignIn(bool isQuick);
  Task<bool> Check();
  Task<bool> AwaitCheck();
  void SetNonceAndState();

  std::optional<Answer<bool>> _check;
};
