#pragma once

// Mixes all sounds. Without a window they are silent, but take the same time.
namespace engine::Mixer {

void SetLevel(const std::string& channel, float decibels);
void Reset();  // stops every sound

// For speakers. A voice is a clip that is playing; 0 is none.
int Play(const SoundClip& clip, const std::string& channel, float volume, bool isLoop);
void Stop(int voice);
void SetVolume(int voice, float volume);
bool IsPlaying(int voice);

}  // namespace engine::Mixer
