/*
 * Saves how speakers were playing and puts it back later. A backup has to be made before one of
 * the coroutines resets the mixer, and restoring it removes it from the list, so it serves once.
 */
#include "game/foundation/components/audio_source_status_control.h"

void AudioSourceStatusControl::BackupAudioSourceStatus(Speaker& audioSource) {
  // The first backup wins, so a second call can't overwrite it with a state from after the reset.
  if (Find(audioSource) != _audioSourceBackups.end()) {
    Log::Warning("AudioSource {} already exists in the backup list.", audioSource.Object().Name);
    return;
  }
  _audioSourceBackups.push_back(
      {audioSource, audioSource.IsPlaying(), audioSource.IsLoop, audioSource.IsMuted, audioSource.Volume});
}

void AudioSourceStatusControl::RestoreAudioSourceStatus(Speaker& audioSource) {
  auto status = Find(audioSource);
  if (status == _audioSourceBackups.end()) {
    Log::Warning("AudioSource {} doesn't exist in the backup list.", audioSource.Object().Name);
    return;
  }
  RestoreStatus(*status);
  _audioSourceBackups.erase(status);
}

void AudioSourceStatusControl::RestoreAllAudioSourceStatus() {
  // The list is emptied before the first speaker is touched.
  for (auto& status : std::exchange(_audioSourceBackups, {})) RestoreStatus(status);
}

Task<> AudioSourceStatusControl::RestoreAudioSourceStatusCoroutine(Ref<Speaker> audioSource) {
  co_await EndOfFrame();
  Mixer::Reset();
  // The speaker may have been destroyed during the wait.
  if (audioSource) RestoreAudioSourceStatus(*audioSource);
}

Task<> AudioSourceStatusControl::RestoreAllAudioSourceStatusCoroutine() {
  co_await EndOfFrame();
  Mixer::Reset();
  RestoreAllAudioSourceStatus();
}

std::vector<AudioSourceStatusControl::AudioSourceStatus>::iterator AudioSourceStatusControl::Find(
    const Speaker& audioSource) {
  return std::ranges::find_if(_audioSourceBackups, [&](auto& status) { return status.Source == &audioSource; });
}

void AudioSourceStatusControl::RestoreStatus(const AudioSourceStatus& status) {
  if (!status.Source) {
    Log::Error("AudioSource is null.");
    return;
  }
  Speaker& source = *status.Source;
  source.IsLoop = status.Loop;
  source.IsMuted = status.Mute;
  source.Volume = status.Volume;
  // A speaker that was silent at the backup isn't stopped here if it plays now.
  if (status.IsPlaying) source.Play();
}
