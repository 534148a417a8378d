#pragma once

#include "game/ui/logo_context.h"
#include "game/ui/window_context.h"
#include "game/ui/windows/system/account_settings_window_context.h"
#include "game/ui/windows/system/audio_settings_window_context.h"
#include "game/ui/windows/system/quality_settings_window_context.h"

// The phone's app for settings. It opens a window for each group of settings, and pages on the web.
class SettingWindowContext : public WindowContext {
 public:
  Property<std::string> Version;
  Property<bool> IsActiveCouponCell;
  Property<bool> HasSupport, HasCommunity, HasTerms, HasPrivacyPolicy, HasFinanceNotice;  // a page on the web
  Property<bool> LocalNotificationToggle;
  Property<bool> IsSignInPromoted;  // a guest gets a present for signing in
  Event<> ShowFirstSignInRewardIndicatorTrigger, HideFirstSignInRewardIndicatorTrigger;
  Property<std::shared_ptr<LogoContext>> Logo;

  // The rows show what is chosen in their windows.
  Property<std::shared_ptr<AccountSettingsWindowContext>> AccountSettings;
  Property<std::shared_ptr<AudioSettingsWindowContext>> AudioSettings;
  Property<std::shared_ptr<LanguageSettingsWindowContext>> LanguageSettings;
  Property<std::shared_ptr<QualitySettingsWindowContext>> QualitySettings;

  void Initialize() override;
  void PressLocalNotificationToggleButton();
  void ShowOrHideSignInPromotion(bool isShown);

  // Other windows
  void PressAccountSettingsButton();
  void PressAudioSettingsButton();
  void PressLanguageSettingsButton();
  void PressQualitySettingsButton();
  void PressNoticeButton();
  void PressReplayOpeningVideoButton();

  // Pages on the web
  void PressCouponButton();
  void PressSupportButton();
  void PressEulaButton();
  void PressPrivacyPolicyButton();
  void PressFinanceNoticeButton();
  void PressSocialClipButton();
  void PressSocialVideoButton();
  void PressSocialPhotoButton();
  void PressSocialPageButton();

 protected:
  void OnShowing() override;
  void OnDequeued() override;

 private:
  void OnLocalNotificationToggleChanged(bool isOn);
  void RefreshCouponPostsOnEnterForeground(bool isFocused);
  Task<> ReplayOpeningVideo();
  Routine _replaying;  // a second tap does nothing
};
