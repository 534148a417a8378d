#include "game/ui/windows/system/setting_window_context.h"

#include "game/app/release_settings.h"
#include "game/app/scenes/scene_loader.h"
#include "game/app/scenes/scene_name.h"
#include "game/app/services/event_analytics_manager.h"
#include "game/app/services/mobile_notification.h"
#include "game/app/services/video_player_controller.h"
#include "game/foundation/links.h"
#include "game/foundation/permission_util.h"
#include "game/save/save_load_facade.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/phone_window_context.h"
#include "game/ui/windows/system/load_window_context.h"

FIELDS(SettingWindowContext, LocalNotificationToggle, PressAccountSettingsButton, PressAudioSettingsButton,
       PressLanguageSettingsButton, PressReplayOpeningVideoButton, PressSupportButton, PressEulaButton,
       PressPrivacyPolicyButton, PressSocialPageButton)

namespace {
std::string VersionText() {
  auto server = ReleaseSettings::TargetServer();
  return Program::Version() + (server == TargetServer::LIVE ? "" : fmt::format("({})", EnumName(server)));
}
}  // namespace

void SettingWindowContext::Initialize() {
  LocalNotificationToggle.Set(MobileNotification::HasPermission());
  Listen(LocalNotificationToggle.OnChanged, &SettingWindowContext::OnLocalNotificationToggleChanged);
}

// The phone shows the version in place of the counters.
void SettingWindowContext::OnShowing() {
  auto phone = ContextOf<PhoneWindowContext>();
  phone->IsActiveAssetInfo.Set(false);
  phone->VersionText.Set(VersionText());
}
void SettingWindowContext::OnDequeued() {
  auto phone = ContextOf<PhoneWindowContext>();
  phone->IsActiveAssetInfo.Set(true);
  phone->VersionText.Set("");
}

void SettingWindowContext::PressAccountSettingsButton() {
  UINavigation::Push(WindowName::AccountSettings, {.HidesBefore = true});
}
void SettingWindowContext::PressAudioSettingsButton() {
  UINavigation::Push(WindowName::AudioSettings, {.HidesBefore = true});
}
void SettingWindowContext::PressLanguageSettingsButton() {
  UINavigation::Push(WindowName::LanguageSettings, {.HidesBefore = true});
}

void SettingWindowContext::OnLocalNotificationToggleChanged(bool isOn) {
  if (isOn && !PermissionUtil::HasPermissionForNotification()) MobileNotification::Initialize();
  MobileNotification::SetLocalNotificationToggle(isOn);
}

void SettingWindowContext::PressReplayOpeningVideoButton() {
  if (!_replaying) _replaying = StartRoutine(ReplayOpeningVideo());
}
Task<> SettingWindowContext::ReplayOpeningVideo() {
  Window()->Escapable = false;
  bool isLoaded = co_await SceneLoader::Load(SceneName::OpeningVideo);
  Window()->Escapable = true;
  if (!isLoaded) co_return;
  auto phone = UIWindow::Get(WindowName::Phone);
  phone->HideImmediate(false);
  UINavigation::Push(WindowName::LoadWithOpeningVideo, {.HidesBefore = true});
  ContextOf<LoadWithOpeningVideoWindowContext>()->SetLoad(false);
  co_await Scenes::FindFirst<VideoPlayerController>()->Play();
  co_await SceneLoader::Unload(SceneName::OpeningVideo);
  // The player may have gone elsewhere meanwhile.
  if (UINavigation::ContainsWindow(WindowName::Phone)) phone->ShowImmediate();
  if (UINavigation::ContainsWindow(WindowName::LoadWithOpeningVideo))
    UINavigation::PopWhile(WindowName::LoadWithOpeningVideo);
}

void SettingWindowContext::PressSupportButton() {
  EventAnalyticsManager::TrackEvent("save_data", {{"json", SaveLoadFacade::GetAllSaveDataAsJson()}});
  Links::Open("support");
}
void SettingWindowContext::PressEulaButton() { Links::Open("terms"); }
void SettingWindowContext::PressPrivacyPolicyButton() { Links::Open("privacy"); }
void SettingWindowContext::PressSocialPageButton() { Links::Open("community"); }
