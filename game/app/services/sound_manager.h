#pragma once

#include "game/foundation/components/audio_source_status_control.h"
#include "game/foundation/singleton.h"

// The world map mutes SFX, which the cafe below it uses. Its own effects are Ambient.
ENUM(SoundChannel, BGM, SFX, Ambient, Video, Gacha)

// Plays all sounds of the game by name. The table Sound sets how loud each is, and how often it may play.
class SoundManager : public Singleton<SoundManager> {
 public:
  using Channel = SoundChannel;

  void Play(Channel channel, const std::string& soundName, bool isLoop = false, bool isOneShot = true);
  void PlayThrough(Speaker& speaker, Channel channel, const std::string& soundName, bool isLoop, bool isOneShot);
  void DelayedPlay(Channel channel, const std::string& soundName, float delay, bool isLoop, bool isOneShot);
  void PlayCafeBGM(int cafeIndex);                // the music of the place where the player is
  void SetVolume(Channel channel, float volume);  // 0 to 1
  void RestoreVolume(Channel channel);            // as the player has set it
  void ApplyVolumePreferences();                  // the volume of music and effects

  // Called before and after an ad.
  void BackupAudioStatus();
  void RestoreAudioStatus();

 protected:
  void OnAwake() override;

 private:
  std::string MusicFor(int cafeIndex) const;
  std::string NextTake(const std::string& soundName, int takes);
  Task<> Block(std::string group, float interval, float rest);

  OrderedMap<Channel, Ref<Speaker>> _speakers;
  std::set<std::string> _blockedIntervalGroup;
  std::map<std::string, int> _played;  // how often each sound with several takes has been played
  AudioSourceStatusControl _audioSourceStatusControl;
};
