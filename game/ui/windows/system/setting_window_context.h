#pragma once

// The phone's app for settings: opens the windows of its parts and pages on the web.
class SettingWindowContext : public Context {
 public:
  Property<bool> LocalNotificationToggle;

  void Initialize() override;
  void PressAccountSettingsButton(), PressAudioSettingsButton(), PressLanguageSettingsButton();
  void PressReplayOpeningVideoButton();
  void PressSupportButton(), PressEulaButton(), PressPrivacyPolicyButton(), PressSocialPageButton();

 private:
  void OnShowing(), OnDequeued();
  void OnLocalNotificationToggleChanged(bool isOn);
  Task<> ReplayOpeningVideo();
};
