#pragma once

#include "game/ui/resource_item_type_cell_context.h"

// The frame around all apps: clock, battery, counters, and the main button, which goes back or home.
class PhoneWindowContext : public AssetContext {
 public:
  Event<> OnPhoneClosed;
  Collection<ResourceItemTypeCellContext> ResourceItemCells;
  Property<std::string> UserLevel, LocalTime, VersionText;
  Property<float> UserLevelExpRatio, BatteryPercentage;
  Property<bool> IsNetworkOnline, IsBackButton, IsActiveAssetInfo;
  bool IsPhoneInTransition = false;  // it is still opening

  void Initialize() override;
  void Dispose() override;
  void PressMainButton();
  void PressEscapeButton();

  // For apps that need the counter of another resource. There is one counter for each type.
  void AddTrackingResourceType(WindowName window, ItemType type);
  void RemoveTrackingResourceType(ItemType type);

 protected:
  void OnShowing() override;
  void OnShown() override { IsPhoneInTransition = false; }
  void OnHiding() override;
  void OnAssetChanged(ChangeEventType type, const std::any& details) override;
  void RefreshAsset() override;

 private:
  void RefreshStatus();
};
