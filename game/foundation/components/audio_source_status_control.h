#pragma once

// Remembers the state of speakers, because resetting the sound output stops them all.
class AudioSourceStatusControl {
 public:
  void BackupAudioSourceStatus(Speaker& audioSource);  // an existing backup is kept
  void RestoreAudioSourceStatus(Speaker& audioSource);
  void RestoreAllAudioSourceStatus();

  // These reset the sound output at the end of the frame and then restore.
  Task<> RestoreAudioSourceStatusCoroutine(Ref<Speaker> audioSource);
  Task<> RestoreAllAudioSourceStatusCoroutine();

  void Dispose() { _audioSourceBackups.clear(); }

 private:
  struct AudioSourceStatus {
    Ref<Speaker> Source;
    bool IsPlaying, Loop, Mute;
    float Volume;
  };
  std::vector<AudioSourceStatus>::iterator Find(const Speaker& audioSource);
  static void RestoreStatus(const AudioSourceStatus& status);

  std::vector<AudioSourceStatus> _audioSourceBackups;
};
