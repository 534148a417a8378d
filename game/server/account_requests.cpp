/*
 * Carries out what the player asks to do with the account and turns every outcome into a single
 * answer. The three requests that change the account first check that the device is online, then
 * run inside a wrapper that blocks touches and turns an exception into a failed result. Signing in
 * and signing out begin with a backup, and only the player may decide to go on if it fails.
 * Deletion instead leaves a note on the device before it asks the server. A new nickname needs
 * neither the wrapper nor a restart.
 */
#include "game/server/account_requests.h"

#include "game/app/services/attribution_manager.h"
#include "game/foundation/crash_log.h"
#include "game/save/save_load_facade.h"
#include "game/server/backend_extension.h"
#include "game/server/save_owner.h"
#include "game/server/user_manager.h"
#include "texts/Backend.h"
#include "texts/UI.h"

namespace AccountRequests {
namespace {

namespace Backend = ScriptLocalization::Backend;
namespace Nickname = ScriptTerms::UI_Setting_Warning_Nickname;
using Result = AccountRequestResult;

// Blocks touches while the account changes. They are allowed again however that ends, unless the game restarts with
// another save.
Task<Result> Undisturbed(Task<Result> change) {
  auto user = UserManager::Instance();
  user->OnBusyChanged.Raise(true);
  // Holds a failure from the start, so if the change throws, the caller still gets a message to
  // show and the code below still runs.
  Result result{.Message = GetCommonAPIFailureMessage()};
  try {
    result = co_await std::move(change);
  } catch (const std::exception& error) {
    CrashLog::LogCrashReportException(fmt::format("[AccountRequests] {}", error.what()));
  }
  // A first link keeps the cafe that is already on the device, so touches come back even if a
  // restart is needed. Any other restart leaves them blocked, because play in the old save must
  // not go on.
  if (result.NeedsRestart && !result.IsFirstLink) co_return result;
  user->OnBusyChanged.Raise(false);
  co_return result;
}

// Returns false if the player cancels rather than lose progress that the server does not have yet.
Task<bool> BackupOrAsk(std::string request, BackupQuestion withoutBackup) {
  auto backup = co_await SaveLoadFacade::Backup(true, false);
  if (backup.IsSuccess) co_return true;
  // Only Cancel stops the request. Any other answer goes on, and the failed backup is then logged
  // with the request's name, such as ResumeSignInWithoutBackup.
  if (co_await withoutBackup() == AccountAnswer::Cancel) co_return false;
  CrashLog::LogCrashReportException(fmt::format("Resume{}WithoutBackup:{}", request, backup.Message));
  co_return true;
}

// Runs on its own after the sign-in has been answered, so its failure cannot change that result.
// It stops at the first success and tells the player only after three failures in a row.
Task<> BackupLinkedAccount() {
  constexpr int attempts = 3;
  for (int i = 0; i < attempts; i++)
    if ((co_await SaveLoadFacade::Backup(true, false)).IsSuccess) co_return;
  UserManager::Instance()->OnTrouble.Raise(Backend::Backup_Fail());
}

// The backup must come before the change, while the device still works with the old account. A
// cancelled question, whether about the backup or about the cafe, comes back as IsCancelled and
// not as a failure, so there is no message.
Task<Result> Change(AccountType type, BackupQuestion withoutBackup, CafeQuestion whichCafe) {
  if (!co_await BackupOrAsk("SignIn", std::move(withoutBackup))) co_return Result{.IsCancelled = true};
  auto change = co_await UserManager::Instance()->ChangeToFederation(type, std::move(whichCafe));
  if (change.IsCancelled) co_return Result{.IsCancelled = true};
  if (!change.IsSuccess) {
    CrashLog::LogCrashReport("ChangeToFederationFailed", CrashLogLevel::Warning);
    co_return Result{.Message = Backend::Login_Fail()};
  }
  // Without a restart, the device's tables stay in use and now belong to the linked account, so
  // they are sent to it at once. With a restart, nothing is sent from here.
  if (!change.NeedsRestart) Begin(BackupLinkedAccount());
  co_return Result{.IsSuccess = true, .IsFirstLink = change.IsFirstLink, .NeedsRestart = change.NeedsRestart};
}

// The log gets status, error and message of the refusal, while the player sees only the common
// text.
Result RefusedBy(const ServerResult& result, const std::string& request) {
  CrashLog::LogCrashReportException(fmt::format("{}:{}", request, BackendExtension::ToResultString(result)));
  return {.Message = GetCommonAPIFailureMessage()};
}

// The sign-out is noted on the device only once the server has accepted it. A refusal therefore
// leaves the device as it was, and no restart follows.
Task<Result> Leave(BackupQuestion withoutBackup) {
  if (!co_await BackupOrAsk("SignOut", std::move(withoutBackup))) co_return Result{.IsCancelled = true};
  auto result = co_await BackendManager::Instance()->Logout();
  if (!result.IsSuccess) co_return RefusedBy(result, "SignOutFailed");
  UserManager::Instance()->NoteSignOut();
  co_return Result{.IsSuccess = true, .NeedsRestart = true};
}

// The game may end before the answer arrives, so the device first notes that nobody may take over these tables.
Task<Result> Delete() {
  SaveOwner::NoteDeletion();
  // The request waits until the note has been written. If it went out earlier, the game could end
  // with the account deleted and no trace of that on the device.
  auto noted = Preferences::Save();
  co_await Until([&] { return noted.IsDone(); });
  auto result = co_await BackendManager::Instance()->Withdraw();
  if (!result.IsSuccess) {
    // The account still exists after a refusal, so its owner replaces the note of the deletion.
    SaveOwner::Set(BackendManager::UID(), UserManager::Instance()->Person());
    co_return RefusedBy(result, "WithdrawFailed");
  }
  GameServer::ForgetGuest();
  AttributionManager::ForgetDevice();
  co_return Result{.IsSuccess = true, .NeedsRestart = true};
}

// Returns a term and not a translated text; an empty one means success. The checks on the device
// come first, so a name that cannot pass costs no request.
Task<std::string> ChangeName(std::string nickName) {
  // The test for an empty name has to stay first, because front() and back() are undefined on an
  // empty string.
  if (nickName.empty() || nickName.front() == ' ' || nickName.back() == ' ') co_return Nickname::Invalid;
  if (nickName == BackendManager::UserNickName()) co_return Nickname::Duplicated;
  if (!Device::IsOnline()) co_return ScriptTerms::Backend::Internet_Connection;
  switch (co_await BackendManager::Instance()->ChangeNickNameAsync(nickName)) {
    case BackendCallbackState::Success:
      co_return "";
    case BackendCallbackState::NicknameDuplicated:
      co_return Nickname::Duplicated;
    case BackendCallbackState::NicknameNotValid:
      co_return Nickname::Invalid;
    default:
      co_return ScriptTerms::Backend::Common_Fail;
  }
}

}  // namespace

// Returns at once with a failure if tables are being saved or loaded, so that the account does not
// change in the middle of such a request.
Answer<Result> ChangeAccount(AccountType type, BackupQuestion withoutBackup, CafeQuestion whichCafe) {
  if (!Device::IsOnline()) return Given(Result{.Message = Backend::Internet_Connection()});
  if (BackendManager::Instance()->IsSavingOrLoading()) return Given(Result{.Message = Backend::Try_Again()});
  return Begin(Undisturbed(Change(type, std::move(withoutBackup), std::move(whichCafe))));
}

Answer<Result> SignOut(BackupQuestion withoutBackup) {
  if (!Device::IsOnline()) return Given(Result{.Message = Backend::Internet_Connection()});
  return Begin(Undisturbed(Leave(std::move(withoutBackup))));
}

Answer<Result> Withdraw() {
  if (!Device::IsOnline()) return Given(Result{.Message = Backend::Internet_Connection()});
  return Begin(Undisturbed(Delete()));
}

// ChangeName takes its own copy of the name, so the caller's string may be gone before the server
// answers.
Answer<std::string> UpdateNickName(const std::string& nickName) { return Begin(ChangeName(nickName)); }

}  // namespace AccountRequests
