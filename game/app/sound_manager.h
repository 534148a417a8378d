#pragma once

#include "game/foundation/singleton.h"

ENUM(SoundChannel, Bgm, Sfx)

// Plays the sounds of the sound table by name.
class SoundManager : public Singleton<SoundManager> {
 public:
  void Play(const std::string& name, SoundChannel channel = SoundChannel::Sfx, bool isLoop = false) {}
  void Stop(SoundChannel channel) {}
};
