#pragma once

namespace engine {

struct TimelineData;
struct Timeline : AssetHandle<TimelineData> {
  using AssetHandle::AssetHandle;
  double Seconds() const;
};

ENUM(TimelineEnd, Hold, Loop, None)

// Plays timelines on the objects below its own.
struct TimelinePlayer : Component {
  Timeline Current;
  double Time = 0;
  float Speed = 1;
  Event<> OnPlayed, OnStopped;

  void Play(const Timeline& timeline, TimelineEnd end = TimelineEnd::None), Stop();
  bool IsPlaying() const { return _isPlaying; }

  void Animate() override, Disabled() override;

 private:
  bool _isPlaying = false;
  TimelineEnd _end = TimelineEnd::None;
};

// Own tracks derive from these; the tags in timeline files are the class names.
struct TimelineClip {
  double Start = 0, Seconds = 0;
  double Time = 0;   // since the clip's start
  float Weight = 0;  // 1 inside, less while it blends in and out, 0 outside
  virtual ~TimelineClip() = default;
};
struct TimelineTrack {
  std::vector<std::shared_ptr<TimelineClip>> Clips;
  virtual ~TimelineTrack() = default;
  virtual void Mix(SceneObject* object) = 0;  // in each frame
};

}  // namespace engine
