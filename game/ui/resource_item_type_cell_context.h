#pragma once

#include "game/data/items/item.h"
#include "game/ui/asset_context.h"

// A counter in the resource bar of a window. Rewards fly to its icon.
class ResourceItemTypeCellContext : public AssetContext {
 public:
  Property<vec3> ImagePosition;  // of the icon on the screen; set by the layout
  Property<Picture> ItemTypeSprite;
  Property<std::string> Amount, AdditionalText;
  ItemType TrackingItemType;

  ResourceItemTypeCellContext(WindowName targetWindow, ItemType trackingItemType, int itemIndex = 0);
  void Initialize() override;
  virtual void OnClick(SceneObject& button);  // explains the resource

 protected:
  void OnShowing() override;
  void OnHiding() override;
  void RefreshAsset() override;
  void OnAssetChanged(ChangeEventType type, const std::any& details) override;

 private:
  void RefreshAdditionalText();
  std::string AmountText() const;
  WindowName _targetWindow;
  int _itemIndex;
};

// What most resource bars show.
inline const std::vector<ItemType> MainCurrencies = {ItemType::MouseCoin, ItemType::Coin, ItemType::Cash,
                                                     ItemType::Gem};

void AddCounters(Collection<ResourceItemTypeCellContext>& bar, WindowName window, const std::vector<ItemType>& types);
