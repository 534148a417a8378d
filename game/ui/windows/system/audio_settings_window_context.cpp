/*
 * Loads the audio and haptic switches and volumes from the preferences into properties, then
 * stores, saves and applies each change a listener reports.
 */
#include "game/ui/windows/system/audio_settings_window_context.h"

#include "game/app/services/sound_manager.h"
#include "game/foundation/haptic_util.h"

FIELDS(AudioSettingsWindowContext, BgmToggle, SfxToggle, HapticToggle, BgmVolume, SfxVolume, PressBgmToggleButton,
       PressSfxToggleButton, PressHapticToggleButton)

void AudioSettingsWindowContext::Initialize() {
  Bind(BgmToggle, "BGM_TOGGLE");
  Bind(SfxToggle, "SFX_TOGGLE");
  Bind(HapticToggle, "HAPTIC_TOGGLE");
  Bind(BgmVolume, "BGM_VOL");
  Bind(SfxVolume, "SFX_VOL");
  HapticUtil::ToggleHaptic(HapticToggle.Get());
}

void AudioSettingsWindowContext::Bind(Property<bool>& toggle, const char* key) {
  // A key that was never stored reads as 1, so the switch starts on; any stored value but 1 reads
  // as off.
  toggle.Set(Preferences::GetInt(key, 1) == 1);
  Listen(toggle.OnChanged, [this, key](bool isOn) {
    Preferences::SetInt(key, isOn);
    Apply();
  });
}
void AudioSettingsWindowContext::Bind(Property<float>& volume, const char* key) {
  volume.Set(Preferences::GetFloat(key, 1));
  Listen(volume.OnChanged, [this, key](float value) {
    Preferences::SetFloat(key, value);
    Apply();
  });
}

void AudioSettingsWindowContext::Apply() {
  // ApplyVolumePreferences gets no values passed, so the listeners must write the preference
  // before they call Apply.
  Preferences::Save();
  SoundManager::Instance()->ApplyVolumePreferences();
  HapticUtil::ToggleHaptic(HapticToggle.Get());
}
