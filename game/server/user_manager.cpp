#include "game/server/user_manager.h"

#include "services/accounts.h"

#include "game/app/scenes/scene_control.h"
#include "game/app/services/cloud_services_manager.h"
#include "game/foundation/hashed_preferences.h"
#include "game/save/save_data_name.h"
#include "game/save/save_load_facade.h"
#include "game/server/login_failure.h"
#include "game/server/save_owner.h"

namespace Backend = ScriptLocalization::Backend;

// ---- what is remembered

namespace {
constexpr auto GuestKey = "GUEST_USER", RequestKey = "NEED_REQUEST_SIGNIN", FederationKey = "FEDERATION_TYPE";
}  // namespace

bool UserManager::IsGuest() const { return HashedPreferences::GetInt(GuestKey) != 0; }
std::string UserManager::Federation() const { return HashedPreferences::GetString(FederationKey); }

void UserManager::SetNeedRequestSignIn(bool isNeeded) {
  HashedPreferences::SetInt(RequestKey, isNeeded);
  Preferences::Save();
}

Answer<> UserManager::Remember(bool isGuest, const std::string& federation) {
  if (!federation.empty() && SaveOwner::IsGuest()) SaveOwner::AllowNoHeir();  // the guest is no more
  HashedPreferences::SetInt(GuestKey, isGuest);
  HashedPreferences::SetString(FederationKey, federation);
  return Preferences::Save();
}

std::string UserManager::Person() const { return IsGuest() ? SaveOwner::Guest : Federation() + ":" + _platformName; }

// Before the game loads. Tables of another account stay only for the same person, who has lost that account and begins
// a new one.
Task<> UserManager::TakeOverDevice() {
  if (SaveOwner::IsAnotherThan(BackendManager::UID())) {
    bool isHeir = SaveOwner::IsHeir(Person());
    if (isHeir && !co_await BackendManager::Instance()->HasRowInTable(EnumName(SaveDataName::UserData))) {
      SaveOwner::HandPhotosTo(BackendManager::UID());
    } else {
      bool isGuest = IsGuest();
      auto federation = Federation();
      SaveOwner::DeletePlayerData();
      Remember(isGuest, federation);
    }
  }
  SaveOwner::Set(BackendManager::UID(), Person());
  SetNeedRequestSignIn(false);
}

// ---- signing in

void UserManager::Initialize(Action requestLogin) {
  IsLoggedIn = false;
  _requestLogin = std::move(requestLogin);
  StartRoutine("Login", Guard(ChooseLogin()));
}

Task<> UserManager::Guard(Task<> signIn) {
  try {
    co_await std::move(signIn);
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
    co_await SignInAsGuest();
  } else if (auto type = ParseEnum<AccountType>(Federation())) {
    auto account = co_await Accounts::SignIn(*type, true);
    _platformName = account.Name;
    if (account.Error.empty())
      co_await Finish(backend->LoginWithBackendToken());
    else if (account.Error == "Revoked")
      _requestLogin();
    else  // nothing is known of the account: whatever the device holds stays
      OnLoginFailure({RESTART_REQUESTED, Backend::Login_Fail(), Backend::Restart()});
  } else if (HashedPreferences::GetInt(RequestKey) || co_await HadPlatformAccount()) {
    _requestLogin();
  } else {
    GuestSignIn();
  }
}

// What is left of one when the preferences have forgotten it.
Task<bool> UserManager::HadPlatformAccount() {
  if (!SaveOwner::IsGuest()) co_return true;
  co_return GameServer::GuestId().empty() && (co_await Accounts::SignIn(AccountType::Google, true)).Error.empty();
}

void UserManager::GuestSignIn() {
  Remember(true, "");
  StartRoutine("SignIn", Guard(SignInAsGuest()));
}

// A guest whom the server does not know becomes a new one.
Task<> UserManager::SignInAsGuest() {
  auto login = BackendManager::Instance()->LoginAsGuest();
  if ((co_await login).State == BackendCallbackState::UserInfoNotFound) {
    GameServer::ForgetGuest();
    login = BackendManager::Instance()->LoginAsGuest();
  }
  co_await Finish(login);
}

void UserManager::SignIn(AccountType type) { StartRoutine("SignIn", Guard(SignInWithPlatform(type))); }

Task<> UserManager::SignInWithPlatform(AccountType type) {
  auto account = co_await Accounts::SignIn(type);
  _platformName = account.Name;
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
    co_await TakeOverDevice();
    IsLoggedIn = true;
    Log::Info("[UserManager] Login succeeded: Guest({})", IsGuest());
    co_return;
  }
  if (result.State == BackendCallbackState::AccountWithdrawn) SaveOwner::AllowNoHeir();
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
  _platformName = account.Name;
  if (!hasOwnGame) SaveOwner::Set(BackendManager::UID(), Person());
  co_return FederationChange{
      .IsSuccess = true, .IsFirstLink = !hasOwnGame, .NeedsRestart = hasOwnGame || result.State != Success};
}

void UserManager::Logout() {
  IsLoggedIn = false;
  if (auto type = ParseEnum<AccountType>(Federation())) Accounts::SignOut(*type);
  SaveOwner::DeletePlayerData();
  Remember(false, "");
  SetNeedRequestSignIn(true);
}
