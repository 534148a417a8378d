/*
 * Decides which rows of the settings appear and leads on from them to other windows and to web
 * pages. What the platform, the server and the configured links determine is set once in
 * Initialize; what can change between visits is set at each showing. While the window is open it
 * borrows the phone's header for the version, and gives it back when it is dequeued. Two actions
 * outlive their button press: the replay of the opening video as a routine, and the coupon page
 * through a listener for the focus.
 */
#include "game/ui/windows/system/setting_window_context.h"

#include "game/app/release_settings.h"
#include "game/app/scenes/scene_loader.h"
#include "game/app/scenes/scene_name.h"
#include "game/app/services/event_analytics_manager.h"
#include "game/app/services/mobile_notification.h"
#include "game/app/services/video_player_controller.h"
#include "game/foundation/links.h"
#include "game/foundation/permission_util.h"
#include "game/foundation/version.h"
#include "game/logic/game_logic.h"
#include "game/logic/reward_logic.h"
#include "game/save/save_load_facade.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/phone_window_context.h"
#include "game/ui/windows/mail/post_window_context.h"
#include "game/ui/windows/system/load_window_context.h"
#include "game/ui/windows/system/notice_window_context.h"

FIELDS(SettingWindowContext, IsActiveCouponCell, HasSupport, HasCommunity, HasTerms, HasPrivacyPolicy, HasFinanceNotice,
       LocalNotificationToggle, IsSignInPromoted, ShowFirstSignInRewardIndicatorTrigger,
       HideFirstSignInRewardIndicatorTrigger, Logo, AccountSettings, AudioSettings, LanguageSettings, QualitySettings,
       PressLocalNotificationToggleButton, PressAccountSettingsButton, PressAudioSettingsButton,
       PressLanguageSettingsButton, PressQualitySettingsButton, PressNoticeButton, PressReplayOpeningVideoButton,
       PressCouponButton, PressSupportButton, PressEulaButton, PressPrivacyPolicyButton, PressFinanceNoticeButton,
       PressSocialClipButton, PressSocialVideoButton, PressSocialPhotoButton, PressSocialPageButton)

namespace {
// Korean has pages of its own: "terms" becomes "terms_ko". All other languages share the page
// without a suffix.
void OpenInLanguage(const std::string& page) {
  Links::Open(LanguageSettingsWindowContext::IsKoreanSelected() ? page + "_ko" : page);
}
}  // namespace

void SettingWindowContext::Initialize() {
  auto server = ReleaseSettings::TargetServer();
  // The live server shows the bare version; any other adds its name in brackets, as in "(DEV)".
  Version.Set(GameVersion + (server == TargetServer::LIVE ? "" : fmt::format("({})", EnumName(server))));
  IsActiveCouponCell.Set(Device::Platform() == "Android" && Links::Has("coupon"));
  HasSupport.Set(Links::Has("support"));
  // The four social pages are offered together or not at all, so a single missing link hides them.
  HasCommunity.Set(Links::Has("clips") && Links::Has("videos") && Links::Has("photos") && Links::Has("community"));
  HasTerms.Set(Links::Has("terms"));
  HasPrivacyPolicy.Set(Links::Has("privacy"));
  Logo.Set(LogoContext::Shared());
  AccountSettings.Set(ContextOf<AccountSettingsWindowContext>());
  AudioSettings.Set(ContextOf<AudioSettingsWindowContext>());
  LanguageSettings.Set(ContextOf<LanguageSettingsWindowContext>());
  QualitySettings.Set(ContextOf<QualitySettingsWindowContext>());
  // Set before the listener is added. In the other order, opening the settings would run the
  // change handler, which stores the choice and may ask for the permission.
  LocalNotificationToggle.Set(MobileNotification::HasPermission());
  Listen(LocalNotificationToggle.OnChanged, &SettingWindowContext::OnLocalNotificationToggleChanged);
}

// The phone shows the version in place of the counters.
void SettingWindowContext::OnShowing() {
  auto phone = ContextOf<PhoneWindowContext>();
  phone->IsActiveAssetInfo.Set(false);
  phone->VersionText.Set(Version.Get());
  AccountSettings.Get()->NickName.Set(BackendManager::UserNickName());
  // Checked at each showing and not in Initialize, because the language can change while the game
  // runs.
  HasFinanceNotice.Set(LanguageSettingsWindowContext::IsJapaneseSelected() && Links::Has("finance"));  // a law of Japan
  ShowOrHideSignInPromotion(GameLogic::Reward().ShouldPromoteFirstSignInReward());
}
void SettingWindowContext::OnDequeued() {
  auto phone = ContextOf<PhoneWindowContext>();
  phone->IsActiveAssetInfo.Set(true);
  phone->VersionText.Set("");
}

// The property holds the state, and the triggers announce it. Exactly one of them is raised at
// each call, even if the state is the same as before.
void SettingWindowContext::ShowOrHideSignInPromotion(bool isShown) {
  IsSignInPromoted.Set(isShown);
  (isShown ? ShowFirstSignInRewardIndicatorTrigger : HideFirstSignInRewardIndicatorTrigger).Raise();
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
void SettingWindowContext::PressQualitySettingsButton() {
  UINavigation::Push(WindowName::QualitySettings, {.HidesBefore = true});
}

void SettingWindowContext::PressNoticeButton() { NoticeWindowContext::OpenOnRequest(); }

void SettingWindowContext::PressLocalNotificationToggleButton() {
  // Only flips the value. The listener from Initialize does the work, so a change made in code
  // takes the same path as a tap.
  LocalNotificationToggle.Set(!LocalNotificationToggle.Get());
}

void SettingWindowContext::OnLocalNotificationToggleChanged(bool isOn) {
  MobileNotification::SetLocalNotificationToggle(isOn);
  // Turning it off needs no permission, and one already granted need not be asked for again.
  if (!isOn || PermissionUtil::HasPermissionForNotification()) return;
  Listen(MobileNotification::Initialize(), [this] {  // the player may have refused
    // After a refusal this sets false, which runs the handler a second time: it stores the off
    // state and returns at the check above. After a grant the value is already true.
    LocalNotificationToggle.Set(MobileNotification::HasPermission());
  });
}

void SettingWindowContext::PressReplayOpeningVideoButton() {
  if (!_replaying) _replaying = StartRoutine(ReplayOpeningVideo());
}
Task<> SettingWindowContext::ReplayOpeningVideo() {
  // The window cannot be escaped while the scene loads. This is lifted before the result is
  // checked, so a failed load does not leave the player stuck here.
  Window()->Escapable = false;
  bool isLoaded = co_await SceneLoader::Load(SceneName::OpeningVideo);
  Window()->Escapable = true;
  // Nothing has been hidden or pushed yet, so a failed load leaves nothing to undo.
  if (!isLoaded) co_return;
  auto phone = UIWindow::Get(WindowName::Phone);
  // The phone is hidden by hand for the length of the video and shown again after it.
  phone->HideImmediate(false);
  UINavigation::Push(WindowName::LoadWithOpeningVideo, {.HidesBefore = true});
  ContextOf<LoadWithOpeningVideoWindowContext>()->SetLoad(false);
  co_await Scenes::FindFirst<VideoPlayerController>()->Play();
  ContextOf<LoadWithOpeningVideoWindowContext>()->SetOpeningVideoEnded();
  // The player may have left the phone in the meantime.
  if (UINavigation::ContainsWindow(WindowName::Phone)) phone->ShowImmediate();
  // The video's window may be closed already, so it is looked for before anything is popped.
  if (UINavigation::ContainsWindow(WindowName::LoadWithOpeningVideo))
    UINavigation::PopWhile(WindowName::LoadWithOpeningVideo);
  // Comes last, once the video has ended and its window is gone. Each path past a successful load
  // ends here, so the scene does not stay loaded.
  co_await SceneLoader::Unload(SceneName::OpeningVideo);
}

// The mailbox is refreshed once when the player comes back, however often the page was opened.
void SettingWindowContext::PressCouponButton() {
  // The page gets "ko" for Korean and "en" for every other language, and the id of the player whom
  // the coupon is for.
  Links::Open("coupon", {{"lng", LanguageSettingsWindowContext::IsKoreanSelected() ? "ko" : "en"},
                         {"uid", BackendManager::UID()}});
  Listen(Program::OnFocused, &SettingWindowContext::RefreshCouponPostsOnEnterForeground);
}

void SettingWindowContext::RefreshCouponPostsOnEnterForeground(bool isFocused) {
  // The event also comes with false when the game loses the focus to the browser; only the return
  // counts.
  if (!isFocused) return;
  // This names the event and not a single listener, so those left by repeated presses end
  // together.
  StopListening(Program::OnFocused);
  ContextOf<PostWindowContext>()->RefreshCouponPosts();
}

void SettingWindowContext::PressSupportButton() {
  // The save is sent before the page opens, so it shows the state at the moment of the tap.
  EventAnalyticsManager::TrackEvent("save_data", {{"json", SaveLoadFacade::GetAllSaveDataAsJson()}});
  Links::Open("support");
}
void SettingWindowContext::PressEulaButton() { OpenInLanguage("terms"); }
void SettingWindowContext::PressPrivacyPolicyButton() { OpenInLanguage("privacy"); }
// Needs no language suffix, as the row is shown only in Japanese.
void SettingWindowContext::PressFinanceNoticeButton() { Links::Open("finance"); }
void SettingWindowContext::PressSocialClipButton() { Links::Open("clips"); }
void SettingWindowContext::PressSocialVideoButton() { Links::Open("videos"); }
// Of the four social pages, this is the one with a separate Korean version.
void SettingWindowContext::PressSocialPhotoButton() { OpenInLanguage("photos"); }
void SettingWindowContext::PressSocialPageButton() { Links::Open("community"); }
