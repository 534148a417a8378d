#pragma once

namespace engine {

// Plays Clip while moving to Destination, or back.
struct Feedback : Component {
  Timeline Clip;
  vec3 Destination{0};
  bool IsReversed = false;
  Event<> OnPlayed;

  void Play(), Stop();
  bool IsPlaying() const { return _isPlaying; }

  void Animate() override, Disabled() override;

 private:
  bool _isPlaying = false;
  double _time = 0;
  vec3 _from{0};
};

}  // namespace engine
