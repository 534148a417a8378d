/*
 * Runs one Google sign-in at a time and keeps its token and user id. The public sign-in methods
 * all go through Start, which ends a running attempt and starts Authenticate as a routine. That
 * asks the platform, stores the account through OnLogin and completes the answer.
 */
#include "game/server/google_sign_in_manager.h"

#include "engine/core/secrets.h"
#include "services/accounts.h"

#include "game/app/services/service_settings.h"
#include "game/foundation/crash_log.h"
#include "game/foundation/hashed_preferences.h"

namespace {
Answer<AccountResult> AskPlatform(bool isSilent) {
  Log::Info("<GoogleSignIn> Calling SignIn{}", isSilent ? " Silently" : "");
  return Accounts::SignIn(AccountType::Google, {.IsSilent = isSilent, .ClientId = ServiceSettings::Get("WebClientId")});
}
}  // namespace

std::string GoogleSignInManager::UserId() { return HashedPreferences::GetString(UserIdKey); }

void GoogleSignInManager::SetUserId(const std::string& id) {
  HashedPreferences::SetString(UserIdKey, id);
  Preferences::Save();
}

Answer<bool> GoogleSignInManager::SignIn() { return Start(false); }
Answer<bool> GoogleSignInManager::SignInSilently() { return Start(true); }
Answer<bool> GoogleSignInManager::QuickLogin() { return Start(true, false); }

Answer<bool> GoogleSignInManager::Start(bool isSilent, bool mayAsk) {
  // This must come before the new answer is stored, since it gives false to the one in _running.
  StopSignInProcess();
  IsCancelled = false;
  auto answer = _running.emplace();
  StartRoutine("SignIn", Authenticate(isSilent, mayAsk, answer));
  return answer;
}

Task<> GoogleSignInManager::Authenticate(bool isSilent, bool mayAsk, Answer<bool> answer) {
  try {
    auto account = co_await AskPlatform(isSilent);
    // Any error of the silent attempt leads to a second one that may ask the player. From here on,
    // only the second result counts, also for IsCancelled.
    if (isSilent && mayAsk && !account.Error.empty()) account = co_await AskPlatform(false);
    IsCancelled = account.Error == "Cancelled";
    if (account.Error.empty()) {
      Log::Info("<GoogleSignIn> Welcome: {}!", account.Name);
      OnLogin(account.Token, account.Id);
    } else if (IsCancelled) {
      Log::Info("<GoogleSignIn> Canceled");
    } else {
      Log::Error("<GoogleSignIn> Got Error: {}", account.Error);
    }
    // Given after OnLogin, so whoever waits for the answer finds the token and user id already
    // set.
    answer.Give(account.Error.empty());
  } catch (const std::exception& error) {
    CrashLog::LogCrashReportException(error);
    answer.Give(false);
  }
}

void GoogleSignInManager::StopSignInProcess() {
  StopRoutine("SignIn");
  // The routine is stopped first, so it cannot complete the answer as well. Emptying _running
  // before giving false keeps a second call from giving it again.
  if (auto running = std::exchange(_running, {})) running->Give(false);
}

void GoogleSignInManager::OnLogin(const std::string& token, const std::string& id) {
  Secrets::Add(token);
  Token = token;
  SetUserId(id);
  IsLoggedIn = true;
}

void GoogleSignInManager::SignOut() {
  Log::Info("<GoogleSignIn> Calling SignOut");
  // Token, user id and IsLoggedIn stay as they are; ResetLoginPayload clears them.
  Log::Guard("GoogleSignIn", [] { Accounts::SignOut(AccountType::Google); });
}

void GoogleSignInManager::ResetLoginPayload() {
  Token.clear();
  SetUserId("");
  IsLoggedIn = false;
  StopSignInProcess();
}
