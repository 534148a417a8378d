#pragma once

#include "game/ui/window_context.h"

// The phone's app for settings: opens the windows of its parts and pages on the web.
class SettingWindowContext : public WindowContext {
 public:
  Property<bool> LocalNotificationToggle;

  void Initialize() override;

  // Other windows
  void PressAccountSettingsButton();
  void PressAudioSettingsButton();
  void PressLanguageSettingsButton();
  void PressReplayOpeningVideoButton();

  // Pages on the web
  void PressSupportButton();
  void PressEulaButton();
  void PressPrivacyPolicyButton();
  void PressSocialPageButton();

 protected:
  void OnShowing() override;
  void OnDequeued() override;

 private:
  void OnLocalNotificationToggleChanged(bool isOn);
  Task<> ReplayOpeningVideo();
  Routine _replaying;  // a second tap does nothing
};
