#pragma once

#include "game/ui/asset_context.h"

// Who the player is, and what can be done with the account.
class AccountSettingsWindowContext : public AssetContext {
 public:
  Property<bool> IsFederationLoggedIn;  // with a platform's account; else a guest
  Property<std::string> Federation;     // "Google" or "Apple"
  Property<std::string> UID, NickName;  // the player's number; the name while it is typed
  Property<std::string> AdRemoval;      // whether and how long there are no ads; else empty
  Property<bool> IsProcessingCloudBackup;

  void Initialize() override;
  void PressUIdCopyButton(), PressNickNameEditButton(), PressCloudBackupButton();
  void PressSignInButton(), PressSignOutButton(), PressWithdrawButton();

 protected:
  void OnAssetChanged(ChangeEventType type, const std::any& details) override;
  void RefreshAsset() override;

 private:
  void RefreshAdRemoval();
  Task<> UpdateNickName(), Backup();
  DateTime _nextBackupAvailableTime;
};
