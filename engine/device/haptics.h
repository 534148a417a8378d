#pragma once

namespace engine::Haptics {

void Play(float amplitude, float frequency, double seconds = 0), PlayPreset(int preset), Stop(),
    SetEnabled(bool isEnabled);

}  // namespace engine::Haptics
