#include "game/server/account_requests.h"

#include "services/analytics.h"
#include "services/cloud.h"

#include "game/save/save_load_facade.h"
#include "game/server/backend_extension.h"
#include "game/server/user_manager.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_window.h"
#include "game/ui/windows/system/manage_account_window_context.h"

namespace AccountRequests {
namespace {

using Result = AccountRequestResult;

// Nothing is touched or saved until Restore.
void Block() {
  if (auto window = UIWindow::Get(WindowName::Connection)) window->ShowImmediate();
  SaveLoadFacade::DisableSave();
}
void Restore() {
  if (auto window = UIWindow::Get(WindowName::Connection)) window->HideImmediate(false);
  SaveLoadFacade::EnableSave();
}

Result Refused(const std::string& term) { return {.Message = Localization::Text(term)}; }

Result RefusedBy(const ServerResult& result, const std::string& request) {
  Cloud::Report(fmt::format("{}:{}", request, BackendExtension::ToResultString(result)));
  Restore();
  return {.Message = Localization::Fill(Localization::Text("Backend/Common_Fail"), {{"ERRORNUMBER", result.Status}})};
}

// False: the player would rather keep the account than lose what the server does not have yet.
Task<bool> BackupOrAsk(AccountPopupType question) {
  auto backup = co_await SaveLoadFacade::Backup(true, false);
  if (backup.IsSuccess) co_return true;
  if (!co_await ManageAccountWindowContext::AskToResume(question)) {
    Restore();
    co_return false;
  }
  Cloud::Report(fmt::format("Resume{}WithoutBackup:{}",
                            question == AccountPopupType::SignInResume ? "SignIn" : "SignOut", backup.Message));
  Block();
  co_return true;
}

Task<> BackupLinkedAccount() {
  constexpr int attempts = 3;
  for (int i = 0; i < attempts; i++)
    if ((co_await SaveLoadFacade::Backup(true, false)).IsSuccess) co_return;
  ContextControl::ToastSystemMessageAsTerm("Backend/Backup_Fail");
}

Task<Result> Change(AccountType type) {
  if (!Device::IsOnline()) co_return Refused("Backend/Internet_Connection");
  if (BackendManager::Instance()->IsSavingOrLoading()) co_return Refused("Backend/Try_Again");
  Block();
  if (!co_await BackupOrAsk(AccountPopupType::SignInResume)) co_return Result{.IsCancelled = true};
  auto change = co_await UserManager::Instance()->ChangeToFederation(type);
  if (!change.IsSuccess) {
    Restore();
    co_return Refused("Backend/Login_Fail");
  }
  if (change.NeedsRestart) co_return Result{.IsSuccess = true, .NeedsRestart = true};
  Restore();
  Begin(BackupLinkedAccount());
  co_return Result{.IsSuccess = true};
}

Task<Result> LeaveAccount(bool isWithdrawing) {
  if (!Device::IsOnline()) co_return Refused("Backend/Internet_Connection");
  Block();
  if (!isWithdrawing && !co_await BackupOrAsk(AccountPopupType::SignOutResume)) co_return Result{.IsCancelled = true};
  auto backend = BackendManager::Instance();
  auto result = co_await (isWithdrawing ? backend->Withdraw() : backend->Logout());
  if (!result.IsSuccess) co_return RefusedBy(result, isWithdrawing ? "WithdrawFailed" : "SignOutFailed");
  if (isWithdrawing) {
    GameServer::ForgetGuest();
    Analytics::Record("attribution", "ForgetDevice");
  }
  co_return Result{.IsSuccess = true, .NeedsRestart = true};
}

Task<std::string> ChangeName(std::string nickName) {
  if (nickName.empty() || nickName.front() == ' ' || nickName.back() == ' ')
    co_return "UI/Setting/Warning/Nickname/Invalid";
  if (nickName == BackendManager::UserNickName()) co_return "UI/Setting/Warning/Nickname/Duplicated";
  if (!Device::IsOnline()) co_return "Backend/Internet_Connection";
  switch (co_await BackendManager::Instance()->ChangeNickNameAsync(nickName)) {
    case BackendCallbackState::Success:
      co_return "";
    case BackendCallbackState::NicknameDuplicated:
      co_return "UI/Setting/Warning/Nickname/Duplicated";
    default:
      co_return "UI/Setting/Warning/Nickname/Invalid";
  }
}

}  // namespace

Answer<AccountRequestResult> ChangeAccount(AccountType type) { return Begin(Change(type)); }
Answer<AccountRequestResult> SignOut() { return Begin(LeaveAccount(false)); }
Answer<AccountRequestResult> Withdraw() { return Begin(LeaveAccount(true)); }
Answer<std::string> UpdateNickName(const std::string& nickName) { return Begin(ChangeName(nickName)); }

}  // namespace AccountRequests
