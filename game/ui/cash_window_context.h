#pragma once

#include "game/ui/asset_context.h"

// Base of windows that show only the player's cash, without a resource bar.
class CashWindowContext : public AssetContext {
 public:
  Property<std::string> Cash;

 private:
  void RefreshAsset() override;
  void OnAssetChanged(ChangeEventType type, const std::any& details) override;
};
