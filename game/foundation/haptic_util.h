#pragma once

namespace HapticUtil {

void PlayEmphasis(float amplitude, float frequency);  // one short pulse; both from 0 to 1
void PlayTap();                                       // a gentle pulse, in response to a touch
void PlayContinuous(float amplitude, float frequency, double duration);
void Stop();
void PlayPresetSuccess();
void PlayPresetWarning();
void PlayPresetFailure();
void ToggleHaptic(bool isOn);  // all haptics

}  // namespace HapticUtil
