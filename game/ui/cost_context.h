#pragma once

#include "game/data/items/item.h"
#include "game/ui/asset_context.h"

// A price with its icon, green if the player can pay it, else red. It is kept up to date while its window is visible.
class CostContext : public AssetContext {
 public:
  Property<std::string> Text;
  Property<bool> HasEnough;

  explicit CostContext(WindowName window, bool hasEnoughColor = true);
  void Initialize() override { InitializeAssetContext({_window}); }
  void SetCost(const Item& cost);
  const std::optional<Item>& Cost() const { return _cost; }

 protected:
  void RefreshAsset() override;
  void OnAssetChanged(ChangeEventType type, const std::any& details) override;

 private:
  WindowName _window;
  bool _hasEnoughColor;
  std::optional<Item> _cost;
};
