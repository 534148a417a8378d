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

  void PressUIdCopyButton();
  void PressNickNameEditButton();
  void PressCloudBackupButton();
  void PressSignInButton();
  void PressSignOutButton();
  void PressWithdrawButton();

 protected:
  void OnFocus() override { RefreshAsset(); }  // also when the popup for signing in closes
  void OnAssetChanged(ChangeEventType type, const std::any& details) override;
  void RefreshAsset() override;

 private:
  void RefreshAdRemoval();
  Task<> UpdateNickName();
  Task<> Backup();
  DateTime _nextBackupAvailableTime;
};
