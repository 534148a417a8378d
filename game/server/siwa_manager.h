#pragma once

#include "game/foundation/singleton.h"

// Signs in with the phone's Apple account, if it has one. Its id is kept in the preferences.
class SIWAManager : public Singleton<SIWAManager> {
 public:
  static constexpr auto IdKey = "SIWA_ID";

  bool IsLoggedIn = false;
  bool IsCancelled = false;     // the player cancelled the last sign-in
  bool IsAutoLoggedIn = false;  // the last check found that the stored id may still sign in
  std::string Token;
  std::string RawNonce, Nonce, AuthState;  // of the running request: an answer with another state is refused
  static std::string ID();
  static void SetID(const std::string& id);

  Answer<bool> Login();
  Answer<bool> QuickLogin();  // without asking the player
  void Logout();

  Answer<bool> CheckCredentialState();             // whether the stored id may still sign in
  Answer<bool> CheckCredentialStateDoneConfirm();  // waits for a running check, then returns IsAutoLoggedIn

  static std::string GenerateNonce(const std::string& rawNonce);

 private:
  Task<bool> SignIn(bool isQuick);
  Task<bool> Check();
  Task<bool> AwaitCheck();
  void SetNonceAndState();

  std::optional<Answer<bool>> _check;
};
