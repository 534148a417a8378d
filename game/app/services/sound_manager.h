#pragma once

#include "game/foundation/singleton.h"

ENUM(SoundChannel, BGM, SFX, Ambient, Video, Gacha)

// Plays all sounds of the game by name.
class SoundManager : public Singleton<SoundManager> {
 public:
  using Channel = SoundChannel;
  void Play(Channel channel, const std::string& soundName, bool isLoop, bool isOneShot);
};
