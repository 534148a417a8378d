#pragma once

// A desktop does not vibrate. OnPlayed reports what a phone would do.
namespace engine::Haptics {

struct Pulse {
  float Amplitude = 0, Frequency = 0;  // 0 to 1
  double Seconds = 0;
  int Preset = 0;  // 1 success, 2 warning, 3 failure
};
extern Event<Pulse> OnPlayed;

void Play(float amplitude, float frequency, double seconds = 0);
void PlayPreset(int preset);
void Stop();
void SetEnabled(bool isEnabled);

}  // namespace engine::Haptics
