/*
 * Runs the frame around the phone's apps. While it is shown, clock, network and battery are
 * renewed every second, and a change of fame renews the level. Apps can add counters for further
 * resources and take them away again. The main button goes back or closes the phone, and closing
 * runs through PressEscapeButton, which raises OnPhoneClosed. Neither button does anything while a
 * story window is open.
 */
#include "game/ui/windows/home/phone_window_context.h"

#include "game/app/scenes/scene_control.h"
#include "game/app/services/sound_manager.h"
#include "game/foundation/server_clock.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"

FIELDS(PhoneWindowContext, ResourceItemCells, UserLevel, LocalTime, VersionText, UserLevelExpRatio, BatteryPercentage,
       IsNetworkOnline, IsBackButton, IsActiveAssetInfo, PressMainButton, PressEscapeButton)

void PhoneWindowContext::Initialize() {
  AddCounters(ResourceItemCells, WindowName::Phone, MainCurrencies);
  IsActiveAssetInfo.Set(true);
  Listen(UINavigation::OnCurrentWindowChanged,
         [this](WindowName window) { IsBackButton.Set(window != WindowName::Main); });
}
void PhoneWindowContext::Dispose() {
  AssetContext::Dispose();
  DisposeAll(ResourceItemCells);
}

void PhoneWindowContext::OnShowing() {
  AssetContext::OnShowing();
  IsPhoneInTransition = true;
  SoundManager::Instance()->Play(SoundChannel::SFX, "PhoneEnter");
  EverySecond([this] { RefreshStatus(); });
}
void PhoneWindowContext::OnHiding() {
  AssetContext::OnHiding();
  // Ends the status timer that OnShowing started, or each opening would add another.
  StopRoutines();
  if (SoundManager::HasInstance()) SoundManager::Instance()->Play(SoundChannel::SFX, "PhoneExit");
}
void PhoneWindowContext::RefreshStatus() {
  LocalTime.Set(ServerClock::DateTimeLocalNow().Text("HH:mm"));
  IsNetworkOnline.Set(Device::IsOnline());
  BatteryPercentage.Set(Device::Battery());
}
void PhoneWindowContext::OnAssetChanged(ChangeEventType type, const std::any&) {
  if (type == ChangeEventType::Fame) RefreshAsset();
}
void PhoneWindowContext::RefreshAsset() {
  auto resources = Saved::Resources();
  UserLevel.Set(std::to_string(resources->Level));
  UserLevelExpRatio.Set(resources->GetUserLevelRatio());
}

void PhoneWindowContext::AddTrackingResourceType(WindowName window, ItemType type) {
  // Requests aren't counted: a second one for the same type changes nothing, and a single removal
  // takes the counter away for everyone.
  for (auto& counter : ResourceItemCells)
    if (counter->TrackingItemType == type) return;
  ResourceItemCells.Add(Make<ResourceItemTypeCellContext>(window, type));
}
void PhoneWindowContext::RemoveTrackingResourceType(ItemType type) {
  for (int i = 0; i < ResourceItemCells.Count(); i++)
    if (auto counter = ResourceItemCells[i]; counter->TrackingItemType == type) {
      // The local pointer keeps the counter alive after it has left the list, so that it can still
      // be disposed.
      ResourceItemCells.RemoveAt(i);
      counter->Dispose();
      return;
    }
}

void PhoneWindowContext::PressMainButton() {
  if (UINavigation::ContainsWindow(WindowName::Story)) return;
  if (SceneControl::IsCafeSceneUnloaded()) {
    PressEscapeButton();
    return;
  }
  // A window with its own back handling decides for itself, and the first screen closes the phone.
  // Otherwise one window is popped, and a Manager window that comes to light is skipped too: from
  // Main, Manager, page, one press on the page pops both and ends at Main.
  for (auto top = UINavigation::Current(); top;) {
    if (auto custom = ICustomBackButton::Of(*top)) {
      custom->OnBackRequested();
      return;
    }
    if (top->WindowName == WindowName::Main) {
      PressEscapeButton();
      return;
    }
    top = UINavigation::Pop();
    if (!top || top->WindowName != WindowName::Manager) return;  // which only leads to its own pages
  }
}
void PhoneWindowContext::PressEscapeButton() {
  if (UINavigation::ContainsWindow(WindowName::Story)) return;
  UINavigation::ClosePhone();
  OnPhoneClosed.Raise();
}
