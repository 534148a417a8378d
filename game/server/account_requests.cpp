#include "game/server/account_requests.h"

#include "game/app/services/attribution_manager.h"
#include "game/foundation/crash_log.h"
#include "game/save/save_load_facade.h"
#include "game/server/backend_extension.h"
#include "game/server/user_manager.h"

namespace AccountRequests {
namespace {

namespace Backend = ScriptLocalization::Backend;
namespace Nickname = ScriptTerms::UI_Setting_Warning_Nickname;
using Result = AccountRequestResult;

// Nothing is touched or saved until Restore.
void Block() {
  UserManager::Instance()->OnBusyChanged.Raise(true);
  SaveLoadFacade::DisableSave();
}
void Restore() {
  UserManager::Instance()->OnBusyChanged.Raise(false);
  SaveLoadFacade::EnableSave();
}

Result RefusedBy(const ServerResult& result, const std::string& request) {
  CrashLog::LogCrashReportException(fmt::format("{}:{}", request, BackendExtension::ToResultString(result)));
  Restore();
  return {.Message = GetCommonAPIFailureMessage(result.Status)};
}

// False: the player would rather keep the account than lose what the server does not have yet.
Task<bool> BackupOrAsk(std::string request, ResumeQuestion ask) {
  auto backup = co_await SaveLoadFacade::Backup(true, false);
  if (backup.IsSuccess) co_return true;
  if (!co_await ask()) {
    Restore();
    co_return false;
  }
  CrashLog::LogCrashReportException(fmt::format("Resume{}WithoutBackup:{}", request, backup.Message));
  Block();
  co_return true;
}

Task<> BackupLinkedAccount() {
  constexpr int attempts = 3;
  for (int i = 0; i < attempts; i++)
    if ((co_await SaveLoadFacade::Backup(true, false)).IsSuccess) co_return;
  UserManager::Instance()->OnTrouble.Raise(Backend::Backup_Fail());
}

Task<Result> Change(AccountType type, ResumeQuestion ask) {
  if (!Device::IsOnline()) co_return Result{.Message = Backend::Internet_Connection()};
  if (BackendManager::Instance()->IsSavingOrLoading()) co_return Result{.Message = Backend::Try_Again()};
  Block();
  if (!co_await BackupOrAsk("SignIn", ask)) co_return Result{.IsCancelled = true};
  auto change = co_await UserManager::Instance()->ChangeToFederation(type);
  if (!change.IsSuccess) {
    CrashLog::LogCrashReport("ChangeToFederationFailed", CrashLogLevel::Warning);
    Restore();
    co_return Result{.Message = Backend::Login_Fail()};
  }
  if (!change.IsFirstLink) co_return Result{.IsSuccess = true, .NeedsRestart = true};
  Restore();  // the same game goes on, also after a restart
  if (!change.NeedsRestart) Begin(BackupLinkedAccount());
  co_return Result{.IsSuccess = true, .IsFirstLink = true, .NeedsRestart = change.NeedsRestart};
}

Task<Result> LeaveAccount(bool isWithdrawing, ResumeQuestion ask) {
  if (!Device::IsOnline()) co_return Result{.Message = Backend::Internet_Connection()};
  Block();
  if (!isWithdrawing && !co_await BackupOrAsk("SignOut", ask)) co_return Result{.IsCancelled = true};
  auto backend = BackendManager::Instance();
  auto result = co_await (isWithdrawing ? backend->Withdraw() : backend->Logout());
  if (!result.IsSuccess) co_return RefusedBy(result, isWithdrawing ? "WithdrawFailed" : "SignOutFailed");
  if (isWithdrawing) {
    GameServer::ForgetGuest();
    AttributionManager::ForgetDevice();
  }
  co_return Result{.IsSuccess = true, .NeedsRestart = true};
}

Task<std::string> ChangeName(std::string nickName) {
  if (nickName.empty() || nickName.front() == ' ' || nickName.back() == ' ') co_return Nickname::Invalid;
  if (nickName == BackendManager::UserNickName()) co_return Nickname::Duplicated;
  if (!Device::IsOnline()) co_return ScriptTerms::Backend::Internet_Connection;
  switch (co_await BackendManager::Instance()->ChangeNickNameAsync(nickName)) {
    case BackendCallbackState::Success:
      co_return "";
    case BackendCallbackState::NicknameDuplicated:
      co_return Nickname::Duplicated;
    default:
      co_return Nickname::Invalid;
  }
}

}  // namespace

Answer<AccountRequestResult> ChangeAccount(AccountType type, ResumeQuestion ask) {
  return Begin(Change(type, std::move(ask)));
}
Answer<AccountRequestResult> SignOut(ResumeQuestion ask) { return Begin(LeaveAccount(false, std::move(ask))); }
Answer<AccountRequestResult> Withdraw() { return Begin(LeaveAccount(true, {})); }
Answer<std::string> UpdateNickName(const std::string& nickName) { return Begin(ChangeName(nickName)); }

}  // namespace AccountRequests
