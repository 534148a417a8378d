#pragma once

namespace engine {

ENUM(TimelineEnd, Hold, Loop, None)

// Plays timelines on the objects at and below its own. While none is playing, the objects are as in their file.
struct TimelinePlayer : Component {
  Timeline Current;
  double Time = 0;
  float Speed = 1;
  Event<> OnPlayed, OnStopped;

  void Play(const Timeline& timeline, TimelineEnd end = TimelineEnd::None);
  void Stop();
  bool IsPlaying() const { return _isPlaying; }  // also true while it is held

  void Animate() override;
  void Disabled() override;

 private:
  void Pose();
  bool _isPlaying = false;
  TimelineEnd _end = TimelineEnd::None;
  int64_t _begin = 0;  // the frame in which it began
  Poser _poser{*this};
};

}  // namespace engine
