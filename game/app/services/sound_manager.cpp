#include "game/app/services/sound_manager.h"

void SoundManager::Play(Channel channel, const std::string& soundName, bool isLoop, bool isOneShot) {}
