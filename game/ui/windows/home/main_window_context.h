#pragma once

#include "game/data/items/app.h"
#include "game/data/items/content.h"
#include "game/ui/asset_context.h"
#include "game/ui/windows/home/user_info_context.h"

// An app on the phone. It is there when its content is unlocked.
class MainAppCellContext : public Context {
 public:
  const ::AppType AppType;
  Property<std::string> NameTerm;
  Property<Picture> AppSprite;
  Property<bool> IsEnabled, IsNotificationOn;

  explicit MainAppCellContext(::AppType type) : AppType(type) {}
  void Initialize() override;
  void OpenApp();
};

// The phone's first screen: how the cafe does, and the apps.
class MainWindowContext : public AssetContext {
 public:
  Property<std::string> Level, Fame, CoinIncome, MouseCoinIncome, WorkerCount;
  Property<float> Exp, FameExp;
  Property<Picture> FameIcon;
  Property<std::shared_ptr<UserInfoContext>> UserInfo;
  Collection<MainAppCellContext> Apps;

  void Initialize() override;
  bool IsAppInstalled(AppType type) const;

 protected:
  void OnShowing() override;
  void OnAssetChanged(ChangeEventType, const std::any&) override {}
  void RefreshAsset() override;
};
