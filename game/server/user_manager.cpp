#include "game/server/user_manager.h"

#include "services/accounts.h"
#include "services/cloud.h"

#include "game/app/scenes/scene_control.h"
#include "game/foundation/hashed_preferences.h"
#include "game/ui/context_control.h"

// ---- what is remembered

namespace {
constexpr auto GuestKey = "GUEST_USER", RequestKey = "NEED_REQUEST_SIGNIN", FederationKey = "FEDERATION_TYPE",
               PlatformIdKey = "PLATFORM_ID";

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

void DeletePlayerData() { KeepDeviceSettings(&Preferences::DeleteAll); }
}  // namespace

bool UserManager::IsGuest() const { return HashedPreferences::GetInt(GuestKey) != 0; }
std::string UserManager::Federation() const { return HashedPreferences::GetString(FederationKey); }

void UserManager::SetNeedRequestSignIn(bool isNeeded) {
  HashedPreferences::SetInt(RequestKey, isNeeded);
  Preferences::Save();
}

void UserManager::Remember(bool isGuest, const std::string& federation, const std::string& platformId) {
  HashedPreferences::SetInt(GuestKey, isGuest);
  HashedPreferences::SetString(FederationKey, federation);
  HashedPreferences::SetString(PlatformIdKey, platformId);
  Preferences::Save();
}

void UserManager::DeleteLocalDataExceptLoginInfo() {
  auto federation = Federation(), id = HashedPreferences::GetString(PlatformIdKey);
  DeletePlayerData();
  Remember(false, federation, id);
}

// ---- signing in

void UserManager::Initialize(Action requestLogin) {
  IsLoggedIn = false;
  _requestLogin = std::move(requestLogin);
  StartRoutine("Login", Login());
}

Task<> UserManager::Login() {
  if (!Device::IsOnline()) {
    OnLoginFailure(LoginFailReason::RestartRequested, Localization::Text("Backend/Network_Required"),
                   Localization::Text("Backend/Internet_Connection"));
    co_return;
  }
  auto backend = BackendManager::Instance();
  if (auto state = co_await backend->ValidateBackendStatus(); state != BackendCallbackState::Success) {
    co_await Finish(Given(LoginResult{state}));
    co_return;
  }
  if (IsGuest()) {
    co_await Finish(backend->LoginAsGuest());
  } else if (auto type = ParseEnum<AccountType>(Federation()); type) {
    auto account = co_await Accounts::SignIn(*type, true);
    if (account.Error.empty())
      co_await Finish(backend->LoginWithBackendToken());
    else if (account.Error == "Revoked")
      _requestLogin();
    else  // nothing is known of the account: whatever the device holds stays
      OnLoginFailure(LoginFailReason::RestartRequested, Localization::Text("Backend/Login_Fail"),
                     Localization::Text("Backend/Restart"));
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
  if (!account.Error.empty()) {
    OnLoginFailure(LoginFailReason::AccessTokenNotValid);
    co_return;
  }
  Remember(false, EnumName(type), account.UserId);
  co_await Finish(BackendManager::Instance()->LoginWithFederation(type, account.Token));
}

Task<> UserManager::Finish(Answer<LoginResult> login) {
  using enum BackendCallbackState;
  auto result = co_await login;
  switch (result.State) {
    case Success:
      SetNeedRequestSignIn(false);
      IsLoggedIn = true;
      Log::Info("[UserManager] Login succeeded: Guest({})", IsGuest());
      break;
    case DeviceInfoNotFound:
    case BadRefreshToken:
      OnLoginFailure(LoginFailReason::AccessTokenNotValid);
      break;
    case UserInfoNotFound:
    case AccountWithdrawn:
      GameServer::ForgetGuest();
      Remember(false, "");  // or each start would be refused again
      OnLoginFailure(LoginFailReason::AccountWithdrawn);
      break;
    case ServerClosed:
      OnLoginFailure(LoginFailReason::ServerClosed);
      break;
    case DeviceTimeManipulated:
      OnLoginFailure(LoginFailReason::DeviceTimeManipulated);
      break;
    case AppVersionOutdated:
      OnLoginFailure(LoginFailReason::VersionUpdateRequired);
      break;
    case BlockedUser:
    case BlockedDevice: {
      auto text = Localization::Text("Backend/Blocked_Exp");
      if (result.Refusal) text += fmt::format("\n({})", result.Refusal->ErrorCode);
      OnLoginFailure(LoginFailReason::QuitRequested, Localization::Text("Backend/Blocked"), text);
      break;
    }
    default: {
      auto title = EnumName(result.State);
      std::string text = "Error:RestartRequested";
      if (result.Refusal) {
        title += fmt::format("({}, {})", result.Refusal->Status, result.Refusal->ErrorCode);
        text += "\n" + result.Refusal->Message;
      }
      OnLoginFailure(LoginFailReason::RestartRequested, title, text);
    }
  }
}

// ---- what the player sees of a failure

void UserManager::OnLoginFailure(LoginFailReason reason, const std::string& title, const std::string& text) {
  Cloud::Report(fmt::format("[UserManager] OnLoginFailure:{}:{}", static_cast<int>(reason), title));
  IsLoggedIn = false;
  // The guest of this device is still known. An account's player is asked the next time: never a silent new guest.
  if (!IsGuest()) SetNeedRequestSignIn(true);
  StartRoutine("Failure", TellFailure(reason, title, text));
}

Task<> UserManager::TellFailure(LoginFailReason reason, std::string title, std::string text) {
  using enum LoginFailReason;
  struct Row {
    const char *Title, *Text;
  };
  static const std::map<LoginFailReason, Row> rows = {
      {ServerClosed, {"Backend/Server_Closed", "Backend/CheckCondition"}},
      {VersionUpdateRequired, {"Backend/ForceUpdate_T", "Backend/ForceUpdate_Exp"}},
      {AccessTokenNotValid, {"Backend/Login_Fail", "Backend/Restart"}},
      {DeviceTimeManipulated, {"Backend/Adjust_Time", "Backend/Adjust_Time_Exp"}},
      {AccountWithdrawn, {"Backend/Login_Fail", "Backend/Login_Fail_Delete"}}};
  if (auto row = rows.find(reason); row != rows.end())
    title = Localization::Text(row->second.Title), text = Localization::Text(row->second.Text);
  co_await ContextControl::OpenConfirmPopup({.Title = title, .Text = text});
  if (reason == VersionUpdateRequired)
    Device::OpenUrl(Json::parse(Files::Read(Files::ContentFolder() + "/settings/links.json").value()).at("store"));
  if (reason == QuitRequested || reason == ServerClosed || reason == VersionUpdateRequired)
    Program::Quit();
  else
    SceneControl::GoToSplash();
}

// ---- other accounts

Answer<FederationChange> UserManager::ChangeToFederation(AccountType type) { return Begin(Link(type)); }

Task<FederationChange> UserManager::Link(AccountType type) {
  if (!Device::IsOnline()) {
    ContextControl::ToastSystemMessageAsTerm("Backend/Internet_Connection");
    co_return FederationChange{};
  }
  if (!IsGuest()) co_return FederationChange{};
  auto account = co_await Accounts::SignIn(type);
  if (!account.Error.empty()) {
    ContextControl::ToastSystemMessageAsTerm(fmt::format("Backend/{}_Login_Fail", EnumName(type)));
    co_return FederationChange{};
  }
  auto backend = BackendManager::Instance();
  auto result = co_await backend->ChangeToFederation(type, account.Token);
  bool isFirstLink = result.State != BackendCallbackState::DuplicatedFederationId;
  if (!isFirstLink) result = co_await backend->LoginWithFederation(type, account.Token);
  if (result.IsSignedIn) {  // from here on the server knows the player by this account, whatever fails later
    GameServer::ForgetGuest();
    Remember(false, EnumName(type), account.UserId);
    IsLoggedIn = result.State == BackendCallbackState::Success;
  } else {
    Accounts::SignOut(type);
  }
  if (result.IsSignedIn && !IsLoggedIn) OnLoginFailure(LoginFailReason::AccessTokenNotValid);
  co_return FederationChange{IsLoggedIn && result.IsSignedIn, isFirstLink};
}

void UserManager::Logout(bool isDeletePreferences) {
  IsLoggedIn = false;
  if (auto type = ParseEnum<AccountType>(Federation())) Accounts::SignOut(*type);
  if (isDeletePreferences) DeletePlayerData();
  Remember(false, "");
}
