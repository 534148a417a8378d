#pragma once

namespace engine {

struct Speaker : Component {
  SoundClip Clip;
  std::string Channel;
  bool IsLoop = false, IsMuted = false;
  float Volume = 1;

  void Play();
  void PlayOnce(const SoundClip& clip, float volume = 1);  // plays on top of the clip
  void Stop();
  bool IsPlaying() const;  // the clip

  void Disabled() override;
  void Frame() override;

 private:
  struct Shot {
    int Voice;
    float Volume;
  };
  float Loudness() const { return IsMuted ? 0 : Volume; }
  int _voice = 0;  // of the clip
  std::vector<Shot> _shots;
};

}  // namespace engine
