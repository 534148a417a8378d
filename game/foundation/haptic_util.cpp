/*
 * Passes the game's haptic calls on to the engine's `Haptics`: a call without a duration gives the
 * short pulse, and the three presets differ only in the number they hand over.
 */
#include "game/foundation/haptic_util.h"

void HapticUtil::PlayEmphasis(float amplitude, float frequency) { Haptics::Play(amplitude, frequency); }
void HapticUtil::PlayTap() { PlayEmphasis(0.32f, 0.32f); }
void HapticUtil::PlayContinuous(float amplitude, float frequency, double duration) {
  Haptics::Play(amplitude, frequency, duration);
}
void HapticUtil::Stop() { Haptics::Stop(); }
void HapticUtil::PlayPresetSuccess() { Haptics::PlayPreset(1); }
void HapticUtil::PlayPresetWarning() { Haptics::PlayPreset(2); }
void HapticUtil::PlayPresetFailure() { Haptics::PlayPreset(3); }
void HapticUtil::ToggleHaptic(bool isOn) { Haptics::SetEnabled(isOn); }
