#pragma once

namespace engine {

// Plays Clip while moving to Destination or back, and then stays there.
struct Feedback : Component {
  Timeline Clip;
  vec3 Destination{0};  // relative to its place
  bool IsReversed = false;
  Event<> OnPlayed;

  void Play();
  void Stop();
  bool IsPlaying() const { return _isPlaying; }

  void Animate() override;
  void Disabled() override;

 private:
  void Pose();
  bool _isPlaying = false;
  double _time = 0;
  int64_t _begin = 0;  // the frame in which it began
  Poser _poser{*this};
};

}  // namespace engine
