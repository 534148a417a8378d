/*
 * Plays one clip that can be stopped and restarted, plus any number of single shots over it; it
 * keeps the mixer's number of each voice and passes on the current loudness every frame.
 */
namespace engine {

FIELDS(Speaker, Clip, Channel, IsLoop, IsMuted, Volume, Play, Stop)

void Speaker::Play() {
  Mixer::Stop(_voice);
  _voice = Mixer::Play(Clip, Channel, Loudness(), IsLoop);
}

void Speaker::PlayOnce(const SoundClip& clip, float volume) {
  _shots.push_back({Mixer::Play(clip, Channel, volume * Loudness(), false), volume});
}

void Speaker::Stop() {
  Mixer::Stop(std::exchange(_voice, 0));
  for (auto& shot : std::exchange(_shots, {})) Mixer::Stop(shot.Voice);
}

bool Speaker::IsPlaying() const { return Mixer::IsPlaying(_voice); }

void Speaker::Disabled() { Stop(); }

void Speaker::Frame() {
  if (_voice) Mixer::SetVolume(_voice, Loudness());
  // Ended shots go first, so volumes are set only for those still playing.
  std::erase_if(_shots, [](auto& shot) { return !Mixer::IsPlaying(shot.Voice); });
  for (auto& shot : _shots) Mixer::SetVolume(shot.Voice, shot.Volume * Loudness());
}

}  // namespace engine
