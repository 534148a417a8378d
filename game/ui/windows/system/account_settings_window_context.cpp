/*
 * Fills the account settings with login, ids, nickname, ad removal, parcels and backup state, and
 * answers the buttons. Initialize sets what depends on the device and on the stored backup time;
 * RefreshAsset reads the user's data, and OnAssetChanged repeats just the part about purchases.
 * Changing the nickname and backing up run as routines that wait for an answer and show a toast,
 * while signing in, signing out and withdrawing are handed to the window for managing accounts.
 */
#include "game/ui/windows/system/account_settings_window_context.h"

#include "services/accounts.h"

#include "game/foundation/crash_log.h"
#include "game/foundation/date_time_util.h"
#include "game/foundation/server_clock.h"
#include "game/logic/buff_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/reward_logic.h"
#include "game/logic/shop_logic.h"
#include "game/save/save_load_facade.h"
#include "game/server/user_manager.h"
#include "game/ui/context_control.h"
#include "game/ui/guest_name.h"
#include "game/ui/time_texts.h"
#include "game/ui/windows/shop/shop_storage_window_context.h"
#include "game/ui/windows/system/manage_account_window_context.h"
#include "texts/Backend.h"
#include "texts/UI.h"

FIELDS(AccountSettingsWindowContext, LoginType, IsFederationLoggedIn, IsGoogleSignInAvailable, IsAppleSignInAvailable,
       IsSignInAvailable, IsSignInPromoted, UUID, UID, NickName, ShownNickName, LogoContext, IsAdRemovedPermanently,
       IsAdRemovedInLimitedPeriod, AdRemovedInLimitedPeriodExpirationTime, HasParcels, IsProcessingCloudBackup,
       NextBackupAvailableTime, PressUUIdCopyButton, PressUIdCopyButton, BeginNickName, LeaveNickName,
       PressNickNameEditButton, PressParcelsButton, PressCloudBackupButton, PressSignInButton, PressSignOutButton,
       PressWithdrawButton)

namespace {
constexpr auto NextBackupKey = "NEXT_BACKUP_AVAILABLE_TIME";
constexpr std::chrono::minutes PauseAfterBackup(1);
// Used for both writing and reading the stored time. If the format changes, times stored before no
// longer parse and count as missing.
const auto& StoredDate = DateTimeUtil::DateTimeFormat::yyyyMMddHHmmss;

void Copy(const std::string& text) {
  ContextControl::ToastSystemMessageAsTerm(ScriptTerms::UI_Setting_Warning::CopiedClipboard);
  Device::SetClipboard(text);
}
}  // namespace

void AccountSettingsWindowContext::Initialize() {
  IsGoogleSignInAvailable.Set(Accounts::IsSupported(AccountType::Google));
  IsAppleSignInAvailable.Set(Accounts::IsSupported(AccountType::Apple));
  IsSignInAvailable.Set(IsGoogleSignInAvailable.Get() || IsAppleSignInAvailable.Get());
  auto next = DateTimeUtil::ParseExactUtcString(Preferences::GetText(NextBackupKey), StoredDate, DateTime());
  // Caps the stored time at one minute from now. If 12:10 was stored and it is 12:00, the backup
  // is available at 12:01, so a time far ahead, perhaps from a clock that was wrong, cannot block
  // the button for long.
  NextBackupAvailableTime.Set(std::min(next, ServerClock::DateTimeUtcNow() + PauseAfterBackup));
  LogoContext.Set(::LogoContext::Shared());
  // NickName keeps the text as typed, which is what the server gets; the window's plain copy
  // follows each change of it, whether from typing or from a refresh.
  Listen(NickName.OnChanged, [this](const std::string& name) { ShownNickName.Set(Label::Plain(name)); });
}

LoginType AccountSettingsWindowContext::GetUserLoginType() {
  auto user = UserManager::Instance();
  if (user->IsGuest()) return LoginType::Guest;
  // Any account type that parses and is not Apple counts as Google, so a new type needs its own
  // case here. A name that does not parse is reported and gives None, which RefreshAsset treats as
  // not logged in.
  if (auto type = ParseEnum<AccountType>(user->Federation()))
    return *type == AccountType::Apple ? LoginType::Apple : LoginType::Google;
  CrashLog::LogCrashReportException("Invalid federation type.");
  return LoginType::None;
}

void AccountSettingsWindowContext::RefreshAsset() {
  LoginType.Set(GetUserLoginType());
  // Reads the login type set one line above, so the two must stay in this order.
  IsFederationLoggedIn.Set(LoginType.Get() == LoginType::Google || LoginType.Get() == LoginType::Apple);
  IsSignInPromoted.Set(GameLogic::Reward().ShouldPromoteFirstSignInReward());
  UUID.Set(BackendManager::UUID());
  UID.Set(BackendManager::UID());
  NickName.Set(BackendManager::UserNickName());
  RefreshPurchases();
}
void AccountSettingsWindowContext::OnAssetChanged(ChangeEventType type, const std::any&) {
  // Refreshes purchases alone. A full RefreshAsset would also reset NickName and wipe out a name
  // that the player is typing.
  if (type == ChangeEventType::StorageProduct) RefreshPurchases();
}
void AccountSettingsWindowContext::RefreshPurchases() {
  HasParcels.Set(GameLogic::Shop().HasStorageProduct());
  auto& buffs = GameLogic::Buff();
  IsAdRemovedPermanently.Set(buffs.IsBuffActivatedPermanently(BuffType::RemoveAd));
  // The two flags are never true together: permanent removal wins, and it has to be set first
  // because this line reads it.
  IsAdRemovedInLimitedPeriod.Set(!IsAdRemovedPermanently.Get() && buffs.IsBuffActivated(BuffType::RemoveAd));
  // The expiration is set just for a limited removal. Otherwise the property keeps its old text,
  // which means something only while the flag is true.
  if (IsAdRemovedInLimitedPeriod.Get())
    AdRemovedInLimitedPeriodExpirationTime.Set(DateAndTimeOf(buffs.GetBuffExpiration(BuffType::RemoveAd)));
}

void AccountSettingsWindowContext::PressUUIdCopyButton() { Copy(UUID.Get()); }
void AccountSettingsWindowContext::PressUIdCopyButton() { Copy(UID.Get()); }

void AccountSettingsWindowContext::BeginNickName() { GuestName::Hide(NickName); }
void AccountSettingsWindowContext::LeaveNickName() { GuestName::Return(NickName); }
// Skips a name that the player already has: after a second tap, the server would refuse it as taken.
void AccountSettingsWindowContext::PressNickNameEditButton() {
  if (NickName.Get() != BackendManager::UserNickName()) StartRoutine("NickName", UpdateNickName());
}
Task<> AccountSettingsWindowContext::UpdateNickName() {
  auto refusal = co_await AccountRequests::UpdateNickName(NickName.Get());
  // Runs after success and refusal alike: a refused name goes back to the one the user still has.
  // An empty refusal means that the server took the name; otherwise it is the term to show.
  NickName.Set(BackendManager::UserNickName());
  if (!refusal.empty()) ContextControl::ToastSystemMessageAsTerm(refusal);
}

void AccountSettingsWindowContext::PressParcelsButton() { ShopStorageWindowContext::Open(); }

void AccountSettingsWindowContext::PressCloudBackupButton() {
  // A running backup and the pause after one are refused with the same message. The button works
  // again at the very moment the stored time is reached.
  if (IsProcessingCloudBackup.Get() || NextBackupAvailableTime.Get() > ServerClock::DateTimeUtcNow()) {
    ContextControl::ToastSystemMessageAsTerm(ScriptTerms::Backend::Try_Again);
    return;
  }
  StartRoutine("Backup", Backup());
}
Task<> AccountSettingsWindowContext::Backup() {
  // Taken before the request, so the pause counts from the start: a backup begun at 12:00:00 that
  // takes 20 seconds allows the next at 12:01:00, 40 seconds after it ended.
  auto now = ServerClock::DateTimeUtcNow();
  // Set before the wait, so that a second tap in the meantime is turned away by
  // PressCloudBackupButton.
  IsProcessingCloudBackup.Set(true);
  bool isSaved = (co_await SaveLoadFacade::Backup(true, true)).IsSuccess;
  IsProcessingCloudBackup.Set(false);
  // A failed backup starts no pause, so the player can try again at once. After a success the time
  // is also stored, so that restarting the game does not shorten the pause.
  if (isSaved) {
    NextBackupAvailableTime.Set(now + PauseAfterBackup);
    Preferences::SetText(NextBackupKey, NextBackupAvailableTime.Get().Text(StoredDate));
    Preferences::Save();
  }
  ContextControl::ToastSystemMessageAsTerm(isSaved ? ScriptTerms::Backend::Backup_Succeed
                                                   : ScriptTerms::Backend::Backup_Fail);
}

void AccountSettingsWindowContext::PressSignInButton() { ManageAccountWindowContext::Open(AccountPopupType::SignIn); }
void AccountSettingsWindowContext::PressSignOutButton() { ManageAccountWindowContext::Open(AccountPopupType::SignOut); }
void AccountSettingsWindowContext::PressWithdrawButton() {
  ManageAccountWindowContext::Open(AccountPopupType::Withdraw);
}
