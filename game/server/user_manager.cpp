#include "game/server/user_manager.h"

#include "services/accounts.h"

#include "game/app/scenes/scene_control.h"
#include "game/app/services/cloud_services_manager.h"
#include "game/foundation/hashed_preferences.h"
#include "game/save/save_load_facade.h"
#include "game/server/login_failure.h"

namespace Backend = ScriptLocalization::Backend;

// ---- what is remembered

namespace {
constexpr auto GuestKey = "GUEST_USER", RequestKey = "NEED_REQUEST_SIGNIN", FederationKey = "FEDERATION_TYPE",
               OwnerKey = "SAVE_OWNER";  // the account whose progress this device holds

// These belong to the device, whoever plays on it.
template <class F>
void KeepDeviceSettings(F change) {
  static const std::vector<std::string> numbers = {"OPENING_VIDEO_WATCHED", "BGM_TOGGLE", "SFX_TOGGLE",
                                                   "PUSH_NOTIFICATION", "HAPTIC_TOGGLE"};
  static const std::vector<std::string> volumes = {"BGM_VOL", "SFX_VOL"};
  std::map<std::string, int> kept;
  std::map<std::string, float> keptVolumes;
  for (auto& key : numbers)
    if (Preferences::Has(key)) kept[key] = Preferences::GetInt(key);
  for (auto& key : volumes)
    if (Preferences::Has(key)) keptVolumes[key] = Preferences::GetFloat(key);
  change();
  for (auto& [key, value] : kept) Preferences::SetInt(key, value);
  for (auto& [key, value] : keptVolumes) Preferences::SetFloat(key, value);
  Preferences::Save();
}

// The owner stays: what the running game may still write is that player's, too.
void DeletePlayerData() {
  auto owner = HashedPreferences::GetString(OwnerKey);
  KeepDeviceSettings(&Preferences::DeleteAll);
  HashedPreferences::SetString(OwnerKey, owner);
}
}  // namespace

bool UserManager::IsGuest() const { return HashedPreferences::GetInt(GuestKey) != 0; }
std::string UserManager::Federation() const { return HashedPreferences::GetString(FederationKey); }

void UserManager::SetNeedRequestSignIn(bool isNeeded) {
  HashedPreferences::SetInt(RequestKey, isNeeded);
  Preferences::Save();
}

Answer<> UserManager::Remember(bool isGuest, const std::string& federation) {
  HashedPreferences::SetInt(GuestKey, isGuest);
  HashedPreferences::SetString(FederationKey, federation);
  return Preferences::Save();
}

// Before the game loads: what another account left on the device, save tables and all, is not this player's. Where no
// owner is noted, an older version of the game has saved for the only player.
void UserManager::TakeOverDevice() {
  auto owner = HashedPreferences::GetString(OwnerKey);
  if (!owner.empty() && owner != BackendManager::UID()) {
    bool isGuest = IsGuest();
    auto federation = Federation();
    DeletePlayerData();
    Remember(isGuest, federation);
  }
  HashedPreferences::SetString(OwnerKey, BackendManager::UID());
  SetNeedRequestSignIn(false);
}

// ---- signing in

void UserManager::Initialize(Action requestLogin) {
  IsLoggedIn = false;
  _requestLogin = std::move(requestLogin);
  StartRoutine("Login", Login());
}

Task<> UserManager::Login() {
  try {
    co_await ChooseLogin();
  } catch (const std::exception& error) {
    CloudServicesManager::LogCrashReportException(fmt::format("[UserManager] {}", error.what()));
    OnLoginFailure({LoginFailReason::QUIT_REQUESTED, Backend::Fail(), Backend::Quit_Restart()});
  }
}

Task<> UserManager::ChooseLogin() {
  using enum LoginFailReason;
  if (!Device::IsOnline()) {
    OnLoginFailure({RESTART_REQUESTED, Backend::Network_Required(), Backend::Internet_Connection()});
    co_return;
  }
  auto backend = BackendManager::Instance();
  if (auto state = co_await backend->ValidateBackendStatus(); state != BackendCallbackState::Success) {
    OnLoginFailure(LoginFailure::Of({state}));
    co_return;
  }
  if (IsGuest()) {
    co_await Finish(backend->LoginAsGuest());
  } else if (auto type = ParseEnum<AccountType>(Federation())) {
    auto account = co_await Accounts::SignIn(*type, true);
    if (account.Error.empty())
      co_await Finish(backend->LoginWithBackendToken());
    else if (account.Error == "Revoked")
      _requestLogin();
    else  // nothing is known of the account: whatever the device holds stays
      OnLoginFailure({RESTART_REQUESTED, Backend::Login_Fail(), Backend::Restart()});
  } else if (HashedPreferences::GetInt(RequestKey)) {
    _requestLogin();
  } else {
    GuestSignIn();
  }
}

void UserManager::GuestSignIn() {
  DeletePlayerData();
  Remember(true, "");
  StartRoutine("SignIn", Finish(BackendManager::Instance()->LoginAsGuest()));
}

void UserManager::SignIn(AccountType type) { StartRoutine("SignIn", SignInWithPlatform(type)); }

Task<> UserManager::SignInWithPlatform(AccountType type) {
  auto account = co_await Accounts::SignIn(type);
  if (account.Error.empty())
    co_await Finish(BackendManager::Instance()->LoginWithFederation(type, account.Token));
  else
    OnLoginFailure({LoginFailReason::ACCESS_TOKEN_NOT_VALID, Backend::Login_Fail(), Backend::Restart()});
}

Task<> UserManager::Finish(Answer<LoginResult> login) {
  bool isPlaying = IsLoggedIn;  // the running game is another account's: it may not be saved any more
  if (isPlaying) SaveLoadFacade::DisableSave();
  auto result = co_await login;
  if (isPlaying && result.IsSignedIn) {
    SceneControl::GoToSplash();
    co_return;
  }
  if (result.State == BackendCallbackState::Success) {
    TakeOverDevice();
    IsLoggedIn = true;
    Log::Info("[UserManager] Login succeeded: Guest({})", IsGuest());
    co_return;
  }
  if (IsAccountRefused(result, IsGuest())) {
    if (IsGuest()) GameServer::ForgetGuest();
    Remember(false, "");
  }
  OnLoginFailure(LoginFailure::Of(result));
}

// Who has neither a guest's nor a platform's account any more is asked at the next start: never a silent new guest.
void UserManager::OnLoginFailure(const LoginFailure& failure) {
  CloudServicesManager::LogCrashReportException(
      fmt::format("OnLoginFailure:{}:{}", EnumName(failure.Reason), failure.Title));
  IsLoggedIn = false;
  SetNeedRequestSignIn(true);
  OnLoginFailed.Raise(failure);
}

// ---- other accounts

Answer<FederationChange> UserManager::ChangeToFederation(AccountType type) { return Begin(Link(type)); }

Task<FederationChange> UserManager::Link(AccountType type) {
  using enum BackendCallbackState;
  if (!Device::IsOnline()) {
    OnTrouble.Raise(Backend::Internet_Connection());
    co_return FederationChange{};
  }
  if (!IsGuest()) co_return FederationChange{};
  auto account = co_await Accounts::SignIn(type);
  if (!account.Error.empty()) {
    OnTrouble.Raise(type == AccountType::Apple ? Backend::Apple_Login_Fail() : Backend::Google_Login_Fail());
    co_return FederationChange{};
  }
  auto backend = BackendManager::Instance();
  auto result = co_await backend->ChangeToFederation(type, account.Token);
  bool hasOwnGame = result.State == DuplicatedFederationId;
  if (hasOwnGame && co_await backend->ValidateBackendStatus() == Success)
    result = co_await backend->LoginWithFederation(type, account.Token);
  if (!result.IsSignedIn) {
    Accounts::SignOut(type);
    co_return FederationChange{};
  }
  co_return FederationChange{.IsSuccess = true, .NeedsRestart = hasOwnGame || result.State != Success};
}

void UserManager::Logout() {
  IsLoggedIn = false;
  if (auto type = ParseEnum<AccountType>(Federation())) Accounts::SignOut(*type);
  DeletePlayerData();
  Remember(false, "");
  SetNeedRequestSignIn(true);
}
