#pragma once

namespace engine {

struct Speaker : Component {
  SoundClip Clip;
  std::string Channel;
  bool IsLoop = false, IsMuted = false;
  float Volume = 1;

  void Play();
  void PlayOnce(const SoundClip& clip, float volume = 1);  // sounds over the clip
  void Stop();
  bool IsPlaying() const;  // the clip

  void Disabled() override;
  void Frame() override;

 private:
  int _voice = 0;  // of the clip
};

}  // namespace engine
