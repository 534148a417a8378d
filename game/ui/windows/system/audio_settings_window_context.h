#pragma once

// Music, sounds and vibration. Each change takes effect and is saved at once.
class AudioSettingsWindowContext : public Context {
 public:
  Property<bool> BgmToggle, SfxToggle, HapticToggle;
  Property<float> BgmVolume, SfxVolume;  // 0 to 1, kept while the switch is off
  void Initialize() override;
  void PressBgmToggleButton() { BgmToggle.Set(!BgmToggle.Get()); }
  void PressSfxToggleButton() { SfxToggle.Set(!SfxToggle.Get()); }
  void PressHapticToggleButton() { HapticToggle.Set(!HapticToggle.Get()); }

 private:
  void Bind(Property<bool>& toggle, const char* key);
  void Bind(Property<float>& volume, const char* key);
  void Apply();
};
