/*
 * Chooses how the player signs in when the game starts, and later links or signs out accounts.
 * Initialize starts ChooseLogin, whose branches for guests and platform accounts pass the server's
 * answer to Finish. Finish lets TakeOverDevice settle whose save the device holds, or reports the
 * failure. Guard turns an exception on this path into a failure, too. Linking a guest goes through
 * Link and LinkWith instead and ends in a FederationChange. What has to outlast a restart lies in
 * the preferences, partly through SaveOwner.
 */
#include "game/server/user_manager.h"

#include "services/accounts.h"

#include "game/app/scenes/scene_control.h"
#include "game/app/services/cloud_services_manager.h"
#include "game/foundation/crash_log.h"
#include "game/foundation/hashed_preferences.h"
#include "game/save/save_data_migration.h"
#include "game/save/save_data_name.h"
#include "game/server/google_sign_in_manager.h"
#include "game/server/login_failure.h"
#include "game/server/save_owner.h"
#include "game/server/siwa_manager.h"
#include "texts/Backend.h"

namespace Backend = ScriptLocalization::Backend;

// ---- what is remembered

namespace {
constexpr auto GuestKey = "GUEST_USER", RequestKey = "NEED_REQUEST_SIGNIN", FederationKey = "FEDERATION_TYPE",
               SignedOutKey = "SIGNED_OUT";

void Note(const std::string& text) { CrashLog::LogCrashReport(text, CrashLogLevel::Debug); }

// Empty if there is no platform account or no id was stored for it.
std::string StoredId(std::optional<AccountType> type) {
  if (!type) return "";
  return type == AccountType::Apple ? SIWAManager::ID() : GoogleSignInManager::UserId();
}

void StoreId(AccountType type, const std::string& id) {
  if (type == AccountType::Apple)
    SIWAManager::SetID(id);
  else
    GoogleSignInManager::SetUserId(id);
}

void SignOutAtPlatform(AccountType type) {
  if (type == AccountType::Apple) {
    SIWAManager::Instance()->Logout();
    return;
  }
  GoogleSignInManager::Instance()->SignOut();
  GoogleSignInManager::Instance()->ResetLoginPayload();
}

bool HasCancelled(AccountType type) {
  return type == AccountType::Apple ? SIWAManager::Instance()->IsCancelled
                                    : GoogleSignInManager::Instance()->IsCancelled;
}

// These two return the token for the game server, or none.
Task<std::optional<std::string>> GoogleLogin(bool isSilent) {
  auto google = GoogleSignInManager::Instance();
  bool isDone = co_await (isSilent ? google->SignInSilently() : google->SignIn());
  Note(isDone ? "GoogleLogin:Succeeded:Google" : "GoogleLogin:Failed:Google");
  if (isDone) co_return google->Token;
  google->ResetLoginPayload();
  co_return std::nullopt;
}

Task<std::optional<std::string>> SIWALogin() {
  auto apple = SIWAManager::Instance();
  bool isDone = co_await apple->Login();
  Note(isDone ? "SIWALogin:Succeeded:token refreshed" : "SIWALogin:Failed");
  if (isDone) co_return apple->Token;
  // This clears the stored id and token but leaves IsCancelled, which HasCancelled reads
  // afterwards.
  apple->Logout();
  co_return std::nullopt;
}

// Only Google heeds isSilent. For Apple, the request is the same either way.
Task<std::optional<std::string>> SignInAtPlatform(AccountType type, bool isSilent = false) {
  return type == AccountType::Apple ? SIWALogin() : GoogleLogin(isSilent);
}

// Signs in only with the player's previous account, and without asking.
Task<std::optional<std::string>> SignInAtPlatformAgain(AccountType type) {
  auto apple = SIWAManager::Instance();
  auto google = GoogleSignInManager::Instance();
  // Read before the sign-in, which may store the id of another account.
  auto known = StoredId(type);
  bool isDone = co_await (type == AccountType::Apple ? apple->QuickLogin() : google->QuickLogin());
  if (isDone && StoredId(type) == known) co_return type == AccountType::Apple ? apple->Token : google->Token;
  // If the known id is "a1" and the platform answers with "b2", "a1" is written back and the token
  // for "b2" is not used.
  StoreId(type, known);
  co_return std::nullopt;
}

// With these states, SignInAgain fetches a new token from the platform instead of reporting a
// failure.
bool IsTokenRefused(const LoginResult& result) {
  using enum BackendCallbackState;
  return result.State == BadAccessToken || result.State == BadRefreshToken || result.State == DeviceInfoNotFound;
}
}  // namespace

bool UserManager::IsGuest() const { return HashedPreferences::GetInt(GuestKey) != 0; }
std::string UserManager::Federation() const { return HashedPreferences::GetString(FederationKey); }

bool UserManager::HasCafeInAccount() const { return !Federation().empty() || HashedPreferences::GetInt(SignedOutKey); }

// Logout deletes the player's preferences, so a flag set before it would be lost. TakeOverDevice
// removes the flag after the next successful sign-in.
void UserManager::NoteSignOut() {
  HashedPreferences::SetInt(SignedOutKey, true);
  Preferences::Save();
}

void UserManager::SetNeedRequestSignIn(bool isNeeded) {
  HashedPreferences::SetInt(RequestKey, isNeeded);
  Preferences::Save();
}

Answer<> UserManager::Remember(bool isGuest, const std::string& federation) {
  // With Nobody as the heir, a later guest cannot inherit these tables. SaveOwner::Set notes the
  // new person.
  if (!federation.empty() && SaveOwner::IsGuest()) SaveOwner::AllowNoHeir();  // the player is no longer a guest
  HashedPreferences::SetInt(GuestKey, isGuest);
  HashedPreferences::SetString(FederationKey, federation);
  return Preferences::Save();
}

// A guest is "Guest", and a Google player with the id 123 is "Google:123". TakeOverDevice compares
// this text with the noted heir, so a change of its form would make known players look like
// strangers.
std::string UserManager::Person() const {
  return IsGuest() ? SaveOwner::Guest : Federation() + ":" + StoredId(ParseEnum<AccountType>(Federation()));
}

void UserManager::DeleteLocalDataExceptLoginInfo() {
  // These values are read first and written back at the end, because DeletePlayerData removes the
  // preferences that hold them.
  bool isGuest = IsGuest();
  auto federation = Federation();
  auto type = ParseEnum<AccountType>(federation);
  auto id = StoredId(type);
  SaveOwner::DeletePlayerData();
  if (type) StoreId(*type, id);
  Remember(isGuest, federation);
}

// A player who has deleted an account, or given it up for another one, no longer wants its save.
Task<bool> UserManager::HasLeft(std::string account) {
  auto fate = co_await GameServer::FateOf(account);
  // Throwing here comes before anything is deleted. Guard reports the failure, and the save stays
  // as it is.
  if (!fate.IsSuccess) throw std::runtime_error("nobody knows what became of the account");
  // The deletion that follows then removes the photos and marks of this account as well, rather
  // than setting the marks aside.
  if (fate.Data.at("isDeleted")) SaveOwner::NoteDeletion();
  co_return fate.Data.at("isDeleted") || fate.Data.at("isGivenUp");
}

// Runs before the game loads. Tables of another account are kept only if the same person has lost that account and
// begins a new one.
Task<> UserManager::TakeOverDevice() {
  // If no owner is noted, this is false, and the account adopts whatever the device holds.
  if (SaveOwner::IsAnotherThan(BackendManager::UID())) {
    // The server is asked about the former account only if the person is the same. For anyone else
    // the tables are deleted without that question.
    bool isHeir = SaveOwner::IsHeir(Person()) && !co_await HasLeft(SaveOwner::Account());
    // An account that already has this row has a save of its own, so the tables on the device give
    // way to it.
    if (isHeir && !co_await BackendManager::Instance()->HasRowInTable(EnumName(SaveDataName::UserData))) {
      SaveOwner::HandPhotosTo(BackendManager::UID());
    } else {
      Note("User account has changed");
      DeleteLocalDataExceptLoginInfo();
    }
  }
  // Comes after the decision above, which needs the former owner, and before BringBackMarks, which
  // looks for marks under the owner noted here.
  SaveOwner::Set(BackendManager::UID(), Person());
  SaveOwner::BringBackMarks();
  HashedPreferences::DeleteKey(SignedOutKey);
  SetNeedRequestSignIn(false);
}

// ---- signing in

void UserManager::Initialize(Action requestLogin) {
  // Sets the flag and tests its former value in one step, so a second call neither replaces the
  // callback nor starts another login.
  if (std::exchange(IsInitialized, true)) {
    Log::Warning("[UserManager] UserManager is already initialized!");
    return;
  }
  _requestLogin = std::move(requestLogin);
  StartRoutine("Login", Guard(ChooseLogin()));
}

Task<> UserManager::Guard(Task<> signIn) {
  try {
    co_await std::move(signIn);
  } catch (const std::exception& error) {
    CrashLog::LogCrashReport("Initializer:Failed:Login", CrashLogLevel::Error);
    CrashLog::LogCrashReportException(fmt::format("[UserManager] {}", error.what()));
    // There is no cause here, so OnLoginFailure logs the title in its place.
    OnLoginFailure({LoginFailReason::QUIT_REQUESTED, Backend::Fail(), Backend::Quit_Restart()});
  }
}

Task<> UserManager::ChooseLogin() {
  using enum LoginFailReason;
  // The network and the server are checked before any sign-in, so that neither a new guest is made
  // nor a remembered account given up while they are out of reach.
  if (!Device::IsOnline()) {
    CrashLog::LogCrashReportException("Login:Failed:Network not connected");
    OnLoginFailure({RESTART_REQUESTED, Backend::Network_Required(), Backend::Internet_Connection()});
    co_return;
  }
  auto backend = BackendManager::Instance();
  if (auto state = co_await backend->ValidateBackendStatus(); state != BackendCallbackState::Success) {
    OnLoginFailure(LoginFailure::Of({state}));
    co_return;
  }
  Log::Info("[UserManager] Start login.");
  if (IsGuest()) {
    co_await SignInAsGuest();
  } else if (auto type = ParseEnum<AccountType>(Federation())) {
    // A remembered account comes before the request flag. A player whose login failed but whose
    // account is still known is therefore signed in again without being asked.
    co_await SignInAgain(*type);
  } else if (HashedPreferences::GetInt(RequestKey) || co_await HadPlatformAccount()) {
    _requestLogin();
  } else {
    GuestSignIn();
  }
}

// Looks for traces of a platform account after the preferences were lost.
Task<bool> UserManager::HadPlatformAccount() {
  // Any noted heir but the guest is such a trace, including the entries for a forbidden heir and a
  // deleted account.
  if (!SaveOwner::IsGuest()) co_return true;
  // Google is asked only if the device has no guest id, so a known guest is not mistaken for a
  // lost Google player.
  co_return GameServer::GuestId().empty() &&
      (co_await Accounts::SignIn(AccountType::Google, {.IsSilent = true})).Error.empty();
}

void UserManager::GuestSignIn() {
  // Has to come first, because Finish and Person read the guest flag during the sign-in.
  Remember(true, "");
  StartRoutine("SignIn", Guard(SignInAsGuest()));
}

// A guest whom the server does not know gets a new account.
Task<> UserManager::SignInAsGuest() {
  auto login = BackendManager::Instance()->LoginAsGuest();
  if ((co_await login).State == BackendCallbackState::UserInfoNotFound) {
    // Without this, the second attempt would present the same unknown guest again. There is only
    // one more attempt, and Finish handles its result whatever it is.
    GameServer::ForgetGuest();
    login = BackendManager::Instance()->LoginAsGuest();
  }
  co_await Finish(login);
}

void UserManager::SignIn(AccountType type) { StartRoutine("SignIn", Guard(SignInWithPlatform(type))); }

// Uses the server's own token, unless the platform objects. The server refuses that token after the player has signed
// in on another device, or if the answer with the next token was lost. Older versions of the game stored no id.
Task<> UserManager::SignInAgain(AccountType type) {
  // Without an id there is nothing to compare a later sign-in with, so the platform is asked for
  // the account and its token.
  if (StoredId(type).empty()) {
    co_await SignInWithPlatform(type, true);
  } else if (type == AccountType::Apple && !co_await SIWAManager::Instance()->CheckCredentialState()) {
    CrashLog::LogCrashReportException("SIWA Failed to check credential state");
    _requestLogin();
  } else {
    if (type == AccountType::Apple) Note("SIWALogin:Succeeded:token retained");
    auto login = BackendManager::Instance()->LoginWithBackendToken();
    if (IsTokenRefused(co_await login)) {
      Note("Login:The server's token is refused");
      auto token = co_await SignInAtPlatformAgain(type);
      // The previous account did not answer silently, so the player chooses. This is not reported
      // as a failure, and the remembered account stays.
      if (!token) {
        _requestLogin();
        co_return;
      }
      // Replaces the refused answer, so that Finish sees only the result of the second login.
      login = BackendManager::Instance()->LoginWithFederation(type, *token);
    }
    co_await Finish(login);
  }
}

// A token leads to the server, a cancelled sign-in back to the question how to sign in, and any
// other failure to a message and a restart.
Task<> UserManager::SignInWithPlatform(AccountType type, bool isSilent) {
  if (auto token = co_await SignInAtPlatform(type, isSilent))
    co_await Finish(BackendManager::Instance()->LoginWithFederation(type, *token));
  else if (HasCancelled(type))
    _requestLogin();
  else
    OnLoginFailure({LoginFailReason::ACCESS_TOKEN_NOT_VALID, Backend::Login_Fail(), Backend::Restart()});
}

Task<> UserManager::Finish(Answer<LoginResult> login) {
  // Read before waiting for the answer. A player who was already in the game goes to the splash
  // scene, and this call leaves the save alone.
  bool isPlaying = IsLoggedIn;
  auto result = co_await login;
  if (isPlaying && result.IsSignedIn) {
    SceneControl::GoToSplash();
    co_return;
  }
  if (result.State == BackendCallbackState::Success) {
    // IsLoggedIn becomes true only once it is settled whose save the device holds. If this throws,
    // it stays false.
    co_await TakeOverDevice();
    IsLoggedIn = true;
    Log::Info("[UserManager] Login succeeded: Guest({})", IsGuest());
    Note(fmt::format("OnLoginSuccess:Guest({})", IsGuest() ? "True" : "False"));
    CloudServicesManager::LogLoginEvent(true, "");
    co_return;
  }
  // Nothing is deleted yet. When another account signs in later, its person does not match the
  // noted heir, and TakeOverDevice then deletes the tables together with the photos.
  if (result.State == BackendCallbackState::AccountWithdrawn) SaveOwner::NoteDeletion();
  if (IsAccountRefused(result, IsGuest())) {
    // Has to precede Remember, which clears the guest flag that is tested here.
    if (IsGuest()) GameServer::ForgetGuest();
    GoogleSignInManager::SetUserId("");
    Remember(false, "");
  }
  OnLoginFailure(LoginFailure::Of(result));
}

// If no account is left, the next start asks how to sign in, rather than silently starting as a new guest.
void UserManager::OnLoginFailure(const LoginFailure& failure) {
  auto& cause = failure.Cause.empty() ? failure.Title : failure.Cause;
  CrashLog::LogCrashReport(fmt::format("OnLoginFailure:{}:{}", EnumName(failure.Reason), cause), CrashLogLevel::Error);
  CloudServicesManager::LogLoginEvent(false, EnumName(failure.Reason));
  if (failure.Reason == LoginFailReason::ACCESS_TOKEN_NOT_VALID)
    CrashLog::LogCrashReportException("OnLoginFailure:Failed to fetch access token:RetryFailedAndRestart");
  IsLoggedIn = false;
  // ChooseLogin reads this flag only if neither a guest nor a platform account is remembered.
  SetNeedRequestSignIn(true);
  OnLoginFailed.Raise(failure);
}

// ---- other accounts

Answer<FederationChange> UserManager::ChangeToFederation(AccountType type, CafeQuestion whichCafe) {
  return Begin(Link(type, std::move(whichCafe)));
}

Task<FederationChange> UserManager::Link(AccountType type, CafeQuestion whichCafe) {
  if (!Device::IsOnline()) {
    OnTrouble.Raise(Backend::Internet_Connection());
    co_return FederationChange{};
  }
  // Only a guest can be linked. A player with a platform account has to log out first.
  if (!IsGuest()) {
    CrashLog::LogCrashReportException("LoginOnDemand:Failed:It's not guest user");
    co_return FederationChange{};
  }
  auto token = co_await SignInAtPlatform(type);
  // A cancelled sign-in ends without a message, unlike the failure below.
  if (!token && HasCancelled(type)) co_return FederationChange{.IsCancelled = true};
  if (!token) {
    OnTrouble.Raise(type == AccountType::Apple ? Backend::Apple_Login_Fail() : Backend::Google_Login_Fail());
    co_return FederationChange{};
  }
  FederationChange change;
  try {
    change = co_await LinkWith(type, *token, std::move(whichCafe));
  } catch (const std::exception&) {
    SignOutAtPlatform(type);  // otherwise the next attempt could not choose another account
    throw;
  }
  // This covers a cancelled question about the two cafes, too, so that the next attempt can choose
  // another account.
  if (!change.IsSuccess) SignOutAtPlatform(type);
  co_return change;
}

Task<FederationChange> UserManager::LinkWith(AccountType type, std::string token, CafeQuestion whichCafe) {
  using enum BackendCallbackState;
  auto backend = BackendManager::Instance();
  auto result = co_await backend->ChangeToFederation(type, token);
  bool isOtherCafe = false;
  // The platform's account already belongs to another account on the server, so the player has to
  // choose between two cafes.
  if (result.State == DuplicatedFederationId) {
    auto inAccount = co_await CafeOfAccount::Read(type, token);
    // A cafe saved by a newer game is not offered at all. Nothing has been changed at this point,
    // so the guest can play on.
    if (SaveDataMigrationUtil::IsOfNewerGame(inAccount.Version)) {
      OnTrouble.Raise(Backend::ForceUpdate_Exp());
      co_return FederationChange{.IsCancelled = true};
    }
    auto answer = co_await whichCafe(CafeSummary::OfDevice(), inAccount.Cafe);
    if (answer == AccountAnswer::Cancel) co_return FederationChange{.IsCancelled = true};
    // The player may have taken a long time to answer, so the server is checked again before
    // anything changes.
    if (co_await backend->ValidateBackendStatus() != Success) {
      Note("OnFederationSignInOnDemand:Failed:BackendInvalid");
      co_return FederationChange{};
    }
    Note(fmt::format("OnFederationSignInOnDemand:Failed(DuplicatedFederationId).{}", EnumName(answer)));
    // Keeping the account's cafe means logging in to that account. Otherwise the link is requested
    // once more, this time with the extra argument set.
    isOtherCafe = answer == AccountAnswer::KeepAccountCafe;
    result = co_await (isOtherCafe ? backend->LoginWithFederation(type, token)
                                   : backend->ChangeToFederation(type, token, true));
  }
  // An earlier answer was lost: this cafe is already safe in another account. The player now wants this account.
  if (result.State == AlreadyChangedToFederation) {
    isOtherCafe = true;
    result = co_await backend->LoginWithFederation(type, token);
  }
  // Tests IsSignedIn rather than Success: if the player is signed in but a later step failed, the
  // change counts as a success that needs a restart.
  if (!result.IsSignedIn) {
    Note(fmt::format("OnFederationSignInOnDemand:Failed({})", EnumName(result.State)));
    co_return FederationChange{};
  }
  Note("OnFederationSignInOnDemand:Succeeded");
  // With the account's own cafe, the former owner stays noted. After the restart TakeOverDevice
  // sees that the account differs and replaces the tables.
  if (!isOtherCafe) SaveOwner::Set(BackendManager::UID(), Person());
  co_return FederationChange{
      .IsSuccess = true, .IsFirstLink = !isOtherCafe, .NeedsRestart = isOtherCafe || result.State != Success};
}

void UserManager::Logout() {
  if (IsLoggedIn) Note("Logout");
  IsLoggedIn = false;
  // The platform comes first, because DeletePlayerData removes the preference that names it. The
  // two notes below come last for the same reason.
  if (auto type = ParseEnum<AccountType>(Federation())) SignOutAtPlatform(*type);
  SaveOwner::DeletePlayerData();
  Remember(false, "");
  SetNeedRequestSignIn(true);
}
