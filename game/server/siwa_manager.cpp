/*
 * Signs in with Apple and keeps the outcome: the id in the preferences, the token, nonce and state
 * in memory. Login and QuickLogin share SignIn, which makes a new nonce, asks the platform and
 * stores the account only if the answer carries the same state. CheckCredentialState asks about
 * the stored id and keeps its answer, so that CheckCredentialStateDoneConfirm can wait for it.
 */
#include "game/server/siwa_manager.h"

#include <random>

#include "engine/core/secrets.h"
#include "services/accounts.h"
#include "services/digest.h"

#include "game/foundation/crash_log.h"

namespace {
void Note(const std::string& text, CrashLogLevel level = CrashLogLevel::Debug) {
  CrashLog::LogCrashReport(text, level);
}

// An exception becomes a result with the error "Unknown", so that SignIn handles it like a failure
// reported by the platform.
Task<AccountResult> AskPlatform(AccountRequest request) {
  try {
    co_return co_await Accounts::SignIn(AccountType::Apple, request);
  } catch (const std::exception& error) {
    CrashLog::LogCrashReportException(error);
    co_return AccountResult{.Error = "Unknown"};
  }
}
}  // namespace

std::string SIWAManager::ID() { return Preferences::GetText(IdKey); }

void SIWAManager::SetID(const std::string& id) {
  Preferences::SetText(IdKey, id);
  Preferences::Save();
}

std::string SIWAManager::GenerateNonce(const std::string& rawNonce) { return DigestOf(rawNonce); }

void SIWAManager::SetNonceAndState() {
  std::random_device source;  // not the game's random numbers, which can be repeated
  // Each number is padded to eight hex digits, 0x1f to "0000001f", so the text always has 32
  // digits.
  RawNonce = AsGuid(fmt::format("{:08x}{:08x}{:08x}{:08x}", source(), source(), source(), source()));
  AuthState = Nonce = GenerateNonce(RawNonce);
}

Answer<bool> SIWAManager::Login() { return Begin(SignIn(false)); }
Answer<bool> SIWAManager::QuickLogin() { return Begin(SignIn(true)); }

Task<bool> SIWAManager::SignIn(bool isQuick) {
  if (!Accounts::IsSupported(AccountType::Apple)) co_return false;
  SetNonceAndState();
  auto account = co_await AskPlatform({.IsSilent = isQuick, .Nonce = Nonce, .State = AuthState});
  IsCancelled = account.Error == "Cancelled";
  if (!account.Error.empty()) {
    if (!isQuick && !IsCancelled)
      Note(fmt::format("[SIWA]({}) The sign-in did not come about", account.Error), CrashLogLevel::Error);
    IsLoggedIn = false;
    co_return false;
  }
  if (account.State != AuthState) {
    Log::Error("SIWA AuthState isn't matched!");
    co_return false;
  }
  Secrets::Add(account.Token);
  Token = account.Token;
  SetID(account.Id);
  IsLoggedIn = true;
  co_return true;
}

void SIWAManager::Logout() {
  IsLoggedIn = IsAutoLoggedIn = false;
  Token = RawNonce = Nonce = AuthState = "";
  SetID("");
}

Answer<bool> SIWAManager::CheckCredentialState() {
  // Kept so that AwaitCheck can wait for this check instead of starting another.
  _check = Begin(Check());
  return *_check;
}

Task<bool> SIWAManager::Check() {
  if (ID().empty()) {
    Note("SIWA Failed to check credential state because ID is missing", CrashLogLevel::Warning);
    co_return false;
  }
  try {
    auto state = co_await Accounts::CheckCredential(AccountType::Apple, ID());
    if (state == CredentialState::Authorized) {
      Note("SIWA CredentialState Authorized");
      IsLoggedIn = IsAutoLoggedIn = true;
    } else if (state == CredentialState::Transferred) {
      Note("SIWA CredentialState Transferred");
      // SignIn stores the id and token it receives, and its success shows in IsLoggedIn, which is
      // returned below.
      co_await SignIn(true);
    } else {
      Note("SIWA CredentialState Revoked");
      Logout();
    }
  } catch (const std::exception& error) {
    Note(fmt::format("Failed to get credential state:{}", error.what()), CrashLogLevel::Warning);
    // Unlike a revoked credential, a failed check keeps the stored id, so that a later check can
    // ask again.
    IsLoggedIn = IsAutoLoggedIn = false;
  }
  co_return IsLoggedIn;
}

Answer<bool> SIWAManager::CheckCredentialStateDoneConfirm() { return Begin(AwaitCheck()); }

Task<bool> SIWAManager::AwaitCheck() {
  // Waits on a local copy, because a new check may replace _check in the meantime. Without a
  // check, the flag is returned at once.
  if (auto check = _check) co_await *check;
  co_return IsAutoLoggedIn;
}
