#pragma once

namespace HapticUtil {

void PlayEmphasis(float amplitude, float frequency);  // one short pulse; both from 0 to 1
void PlayTap();                                       // the gentle one that answers a finger
void PlayContinuous(float amplitude, float frequency, double duration);
void Stop();
void PlayPresetSuccess();
void PlayPresetWarning();
void PlayPresetFailure();
void ToggleHaptic(bool isOn);  // all haptics

}  // namespace HapticUtil
