#pragma once

#include "game/ui/asset_context.h"

// A little cash for an ad.
class TempShopWindowContext : public AssetContext {
 public:
  Property<std::string> Cash;

  void PurchaseCash();
  void PressCancel();

 private:
  void RefreshAsset() override;
  void OnAssetChanged(ChangeEventType type, const std::any& details) override;
  Task<> GrantAfterAd();

  Routine _watchingAd;
};
