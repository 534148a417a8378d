/*
 * Signs players in and out and prepares the session in between. The ways to sign in differ in
 * their request and in how a failure is classified; BeginSession runs them all through RunLogin,
 * which then calls PrepareSession. Logout and Withdraw share EndSession. Both directions wait for
 * the server in ChangePlayer, which keeps saving off in the meantime.
 */
#include "game/app/services/cloud_services_manager.h"
#include "game/foundation/crash_log.h"
#include "game/save/save_load_facade.h"
#include "game/server/backend_extension.h"
#include "game/server/backend_manager.h"
#include "game/server/save_owner.h"
#include "game/server/user_manager.h"

namespace {
// The running game belongs to its player, so nothing is saved while the server switches to another one, nor afterwards.
Task<ServerResult> ChangePlayer(Reply request) {
  bool isPlaying = SaveLoadFacade::IsSavable();
  SaveLoadFacade::DisableSave();
  auto result = co_await request;
  // Saving comes back only if it was on before and the save does not belong to another player than
  // the one now signed in. This also holds after a failed request, so a failed logout lets the
  // game go on saving.
  if (isPlaying && !SaveOwner::IsAnotherThan(BackendManager::UID())) SaveLoadFacade::EnableSave();
  co_return result;
}
}  // namespace

Answer<LoginResult> BackendManager::LoginAsGuest() {
  return BeginSession(GameServer::SignInAsGuest(), GetBackendFailureReason_GuestLogin);
}

Answer<LoginResult> BackendManager::LoginWithBackendToken() {
  // If the remembered federation is empty, RunLogin skips its account step.
  return BeginSession(GameServer::SignInAgain(), GetBackendFailureReason_AuthorizeFederation,
                      UserManager::Instance()->Federation());
}

Answer<LoginResult> BackendManager::LoginWithFederation(AccountType type, std::string token) {
  return BeginSession(GameServer::SignIn(type, token), GetBackendFailureReason_AuthorizeFederation, EnumName(type));
}

Answer<LoginResult> BackendManager::ChangeToFederation(AccountType type, std::string token, bool isTakingOver) {
  return BeginSession(GameServer::Link(type, token, isTakingOver), GetBackendFailureReason_ChangeCustomToFederation,
                      EnumName(type));
}

Answer<LoginResult> BackendManager::BeginSession(Reply signIn, Classifier reasonOf, std::string federation) {
  _requests->Dispose();  // requests queued by an earlier player's session must not reach this one
  Answer<LoginResult> answer;
  // The routine gets a copy of the answer, and giving that copy completes the one returned here.
  // EndSession stops the routine by its name.
  StartRoutine("Login", RunLogin(signIn, reasonOf, std::move(federation), answer));
  return answer;
}

Task<> BackendManager::RunLogin(Reply signIn, Classifier reasonOf, std::string federation, Answer<LoginResult> answer) {
  auto result = co_await ChangePlayer(signIn);
  if (!result.IsSuccess) {
    answer.Give(LoginResult{reasonOf(result), result});
    co_return;
  }
  // This stays the reported state if a step below throws. The player is signed in by then, so the
  // answer is given in any case, with IsSignedIn set.
  auto state = BackendCallbackState::Unknown;
  try {
    if (!federation.empty()) {  // the server now knows the player by this account, whatever fails later
      // Tells whether the guest's own account was linked, in which case the player id is
      // unchanged. If guest A is still A after linking, only the guest id is forgotten. If the
      // sign-in led to player B instead, a guest id that is still there is given up on the server.
      // It is read before Remember records the new federation.
      bool isGuestsAccount = SaveOwner::IsGuest() && SaveOwner::Account() == UID();
      UserManager::Instance()->Remember(false, federation).Wait();
      if (isGuestsAccount)
        GameServer::ForgetGuest();
      else if (!GameServer::GuestId().empty())
        co_await GameServer::GiveUpGuest();  // if it fails, the next sign-in does it
    }
    state = co_await PrepareSession();
  } catch (const std::exception& error) {
    CrashLog::LogCrashReportException(fmt::format("[BackendManager] After the sign-in: {}", error.what()));
  }
  answer.Give(LoginResult{.State = state, .IsSignedIn = true});
}

// What a new session needs before the game goes on.
Task<BackendCallbackState> BackendManager::PrepareSession() {
  // Only a player without a nickname gets a generated one. If that fails, the session stops here,
  // before notices, posts and charts are loaded.
  if (UserNickName().empty() && !(co_await GameServer::CreateNickname(GuestNickName())).IsSuccess)
    co_return BackendCallbackState::NicknameNotValid;
  auto user = co_await GameServer::UserInfo();
  if (!user.IsSuccess) co_return BackendCallbackState::UUIDNotFound;
  // A reply without these fields throws, which RunLogin catches and reports as Unknown.
  _uuid = user.Data.at("row").at("gamerId");
  CloudServicesManager::SetUserId(_uuid);
  if (Localization::LanguageCode() == "ko") GameServer::SetCountry(BackendExtension::ToBackendCountryCode("ko"));
  // Missing notices do not hold up the sign-in; they are asked for again in the background.
  // Missing charts, in contrast, decide the result below.
  if (!co_await LoadNotices()) RenewNotices();
  co_await InitializePosts();
  // Connecting may take many attempts, so it runs as its own routine and the sign-in does not wait
  // for it.
  StartRoutine("PostLine", ConnectToRealTimeNotificationServer());
  co_return co_await LoadCharts() ? BackendCallbackState::Success : BackendCallbackState::ChartNotValid;
}

Answer<ServerResult> BackendManager::Logout() { return Begin(EndSession(GameServer::SignOut())); }
Answer<ServerResult> BackendManager::Withdraw() { return Begin(EndSession(GameServer::Withdraw())); }

Task<ServerResult> BackendManager::EndSession(Reply request) {
  auto result = co_await ChangePlayer(request);
  // The account was already deleted by an earlier request, whose answer was lost.
  if (GetBackendFailureReason_GuestLogin(result) == BackendCallbackState::AccountWithdrawn) result.IsSuccess = true;
  // On failure nothing of the session has been cleared yet, so the player can go on or try again.
  if (!result.IsSuccess) co_return result;
  // ChangePlayer may have turned saving on again, so it has to be turned off once more now that
  // the session is over.
  SaveLoadFacade::DisableSave();
  CloudServicesManager::SetUserId("");
  // A sign-in that is still preparing its session must not go on filling it after the end.
  StopRoutine("Login");
  _requests->Dispose();
  _notices.clear();
  GameServer::DisconnectNotifications();
  UserManager::Instance()->Logout();
  co_return result;
}

namespace {
Task<bool> AskWhoIAm() { co_return (co_await GameServer::UserInfo()).IsSuccess; }
}  // namespace
Answer<bool> BackendManager::NoteVisit() { return Begin(AskWhoIAm()); }

namespace {
Task<BackendCallbackState> ChangeName(std::string nickName) {
  auto result = co_await GameServer::ChangeNickname(nickName);
  // The classifier is asked only about failures; a success is reported directly.
  co_return result.IsSuccess ? BackendCallbackState::Success : GetBackendFailureReason_UpdateNickname(result);
}
}  // namespace
Answer<BackendCallbackState> BackendManager::ChangeNickNameAsync(std::string nickName) {
  return Begin(ChangeName(std::move(nickName)));
}
