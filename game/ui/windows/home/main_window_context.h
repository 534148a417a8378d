#pragma once

#include "game/data/items/app.h"
#include "game/ui/asset_context.h"
#include "game/ui/windows/home/user_info_context.h"

// An app on the phone. Its feature says when it is available and how it opens, see phone_app.h.
class MainAppCellContext : public Context {
 public:
  const ::AppType AppType;
  Property<std::string> NameTerm;
  Property<Picture> AppSprite;
  Property<bool> IsEnabled, IsNotificationOn;
  Property<bool> IsInstalling;
  Property<float> InstallPercentage;
  Property<bool> HasSignInPromotion;  // it has a reward for linking the account

  explicit MainAppCellContext(::AppType type) : AppType(type) {}
  void Initialize() override;
  void OpenApp();
  void TellWhenItComes();  // while it is locked
  void EnableApp() { IsEnabled.Set(true); }
  Task<> InstallApp();  // for a story: starts once the player looks at the phone

 private:
  void RefreshNotification();
};

// The phone's first screen: how the cafe is doing, and the apps.
class MainWindowContext : public AssetContext {
 public:
  Property<std::string> Level, Fame, CoinIncome, MouseCoinIncome, WorkerCount;
  Property<float> Exp, FameExp;
  Property<Picture> FameIcon;
  Property<std::shared_ptr<UserInfoContext>> UserInfo;
  Collection<MainAppCellContext> Apps;

  void Initialize() override;
  MainAppCellContext* GetAppCellContext(AppType type) const;  // or none
  bool IsAppInstalled(AppType type) const;
  void PressUserInfoWidget();
  void OnBack() override;

 protected:
  void OnShowing() override;
  void OnHiding() override;
  void OnAssetChanged(ChangeEventType, const std::any&) override {}
  void RefreshAsset() override;

 private:
  void ShowIncomes();
  Routine _clock;
};
