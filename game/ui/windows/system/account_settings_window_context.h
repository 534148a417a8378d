#pragma once

#include "game/ui/asset_context.h"
#include "game/ui/logo_context.h"

ENUM(LoginType, None, Guest, Google, Apple)

// The player's name and account, and what can be done with them.
class AccountSettingsWindowContext : public AssetContext {
 public:
  Property<::LoginType> LoginType;
  Property<bool> IsFederationLoggedIn;  // with a platform's account
  Property<bool> IsGoogleSignInAvailable, IsAppleSignInAvailable;
  Property<bool> IsSignInAvailable;     // either of them
  Property<bool> IsSignInPromoted;      // a guest gets a present for signing in
  Property<std::string> UUID, UID;      // the long id for the support, and the player's number
  Property<std::string> NickName;       // also while it is typed
  Property<std::string> ShownNickName;  // the same without any markup
  Property<std::shared_ptr<::LogoContext>> LogoContext;

  Property<bool> IsAdRemovedPermanently, IsAdRemovedInLimitedPeriod;
  Property<std::string> AdRemovedInLimitedPeriodExpirationTime;
  Property<bool> HasParcels;  // in the storeroom

  Property<bool> IsProcessingCloudBackup;
  Property<DateTime> NextBackupAvailableTime;

  void Initialize() override;
  static ::LoginType GetUserLoginType();  // None for a type that this version does not know

  void PressUUIdCopyButton();
  void PressUIdCopyButton();
  void BeginNickName();
  void LeaveNickName();
  void PressNickNameEditButton();
  void PressParcelsButton();
  void PressCloudBackupButton();
  void PressSignInButton();
  void PressSignOutButton();
  void PressWithdrawButton();

 protected:
  void OnFocus() override { RefreshAsset(); }  // also when the popup for signing in closes
  void OnAssetChanged(ChangeEventType type, const std::any& details) override;
  void RefreshAsset() override;

 private:
  void RefreshPurchases();
  Task<> UpdateNickName();
  Task<> Backup();
};
