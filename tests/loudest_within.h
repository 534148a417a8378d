#pragma once

#include "engine/device/mixed_sound.h"

// Plays on, and returns the loudest sample that is heard meanwhile.
inline float LoudestWithin(double seconds) {
  constexpr int frames = 30;  // in a second
  float loudest = 0;
  for (auto left = std::lround(seconds * frames); left > 0; left--) {
    Program::Step(1.0 / frames);
    loudest = std::max(loudest, std::ranges::max(Mixer::Mix(SoundClipData::Rate / frames)));
  }
  return loudest;
}
