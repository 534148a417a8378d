#pragma once

namespace engine {

struct TimelineData;
struct Timeline : AssetHandle<TimelineData> {
  using AssetHandle::AssetHandle;
  double Seconds() const;

  // For players of timelines. An animation without a timeline lasts one second, and is logged once.
  static Timeline Of(const std::string& set, const std::string& name);
  double Length() const;
  double Moment(double time, bool isLoop) const;  // within one pass
  // Advances the time, makes the calls and plays the sounds that come up, and returns how many passes have ended.
  int Pass(double& time, double seconds, bool isLoop, SceneObject& player) const;
};

// Custom tracks derive from these. Their class names are the tags in timeline files.
struct TimelinePart {
  virtual ~TimelinePart() = default;
};
struct TimelineClip : TimelinePart {
  double At = 0, Seconds = 0;
  double FadeIn = 0, FadeOut = 0;  // clips that overlap fade into each other automatically
  double Time = 0;                 // since the clip's start
  float Weight = 0;                // 1 inside, less while it fades, 0 outside
};
struct TimelineTrack : TimelinePart {
  std::vector<std::shared_ptr<TimelineClip>> Clips;
  virtual void Mix(SceneObject* object) = 0;  // called in each frame, and once more, with weights of 0, when it is over
};

}  // namespace engine
