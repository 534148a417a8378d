#include "game/ui/windows/system/account_settings_window_context.h"

#include "game/logic/buff_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/save_load_facade.h"
#include "game/server/user_manager.h"
#include "game/ui/context_control.h"
#include "game/ui/windows/system/manage_account_window_context.h"

FIELDS(AccountSettingsWindowContext, IsFederationLoggedIn, Federation, UID, NickName, AdRemoval,
       IsProcessingCloudBackup, PressUIdCopyButton, PressNickNameEditButton, PressCloudBackupButton, PressSignInButton,
       PressSignOutButton, PressWithdrawButton)

void AccountSettingsWindowContext::RefreshAsset() {
  IsFederationLoggedIn.Set(!UserManager::Instance()->IsGuest());
  Federation.Set(UserManager::Instance()->Federation());
  UID.Set(BackendManager::UID());
  NickName.Set(BackendManager::UserNickName());
  RefreshAdRemoval();
}
void AccountSettingsWindowContext::OnAssetChanged(ChangeEventType type, const std::any&) {
  if (type == ChangeEventType::StorageProduct) RefreshAdRemoval();
}
void AccountSettingsWindowContext::RefreshAdRemoval() {
  auto& buffs = GameLogic::Buff();
  if (buffs.IsBuffActivatedPermanently(BuffType::RemoveAd)) {
    AdRemoval.Set(ScriptLocalization::Item_RemoveAd_Buff::Infinity());
  } else if (buffs.IsBuffActivated(BuffType::RemoveAd)) {
    auto end = buffs.GetBuffExpiration(BuffType::RemoveAd).ToLocal().Text("yyyy-MM-dd HH:mm");
    AdRemoval.Set(fmt::format("{} → {}", ScriptLocalization::Item_RemoveAd::Title(), end));
  } else {
    AdRemoval.Set("");
  }
}

void AccountSettingsWindowContext::PressUIdCopyButton() {
  ContextControl::ToastSystemMessageAsTerm(ScriptTerms::UI_Setting_Warning::CopiedClipboard);
  Device::SetClipboard(UID.Get());
}

void AccountSettingsWindowContext::PressNickNameEditButton() { StartRoutine("NickName", UpdateNickName()); }
Task<> AccountSettingsWindowContext::UpdateNickName() {
  auto refusal = co_await AccountRequests::UpdateNickName(NickName.Get());
  NickName.Set(BackendManager::UserNickName());
  if (!refusal.empty()) ContextControl::ToastSystemMessageAsTerm(refusal);
}

void AccountSettingsWindowContext::PressCloudBackupButton() {
  if (IsProcessingCloudBackup.Get() || _nextBackupAvailableTime > BackendManager::DateTimeUtcNow()) {
    ContextControl::ToastSystemMessageAsTerm(ScriptTerms::Backend::Try_Again);
    return;
  }
  StartRoutine("Backup", Backup());
}
Task<> AccountSettingsWindowContext::Backup() {
  auto now = BackendManager::DateTimeUtcNow();
  IsProcessingCloudBackup.Set(true);
  bool isSaved = (co_await SaveLoadFacade::Backup(true, true)).IsSuccess;
  IsProcessingCloudBackup.Set(false);
  if (isSaved) _nextBackupAvailableTime = now + std::chrono::minutes(1);
  ContextControl::ToastSystemMessageAsTerm(isSaved ? ScriptTerms::Backend::Backup_Succeed
                                                   : ScriptTerms::Backend::Backup_Fail);
}

void AccountSettingsWindowContext::PressSignInButton() { ManageAccountWindowContext::Open(AccountPopupType::SignIn); }
void AccountSettingsWindowContext::PressSignOutButton() { ManageAccountWindowContext::Open(AccountPopupType::SignOut); }
void AccountSettingsWindowContext::PressWithdrawButton() {
  ManageAccountWindowContext::Open(AccountPopupType::Withdraw);
}
