#pragma once

namespace engine {

struct TimelineData;
struct Timeline : AssetHandle<TimelineData> {
  using AssetHandle::AssetHandle;
  double Seconds() const;

  // For what plays it. An animation without a timeline lasts one second and is logged once.
  static Timeline Of(const std::string& set, const std::string& name);
  double Length() const;
  double Moment(double time, bool isLoop) const;  // within one pass
  // Lets time pass, with the calls and sounds on the way, and answers how many passes have ended.
  int Pass(double& time, double seconds, bool isLoop, SceneObject& player) const;
};

// Own tracks derive from these; the tags in timeline files are the class names.
struct TimelinePart {
  virtual ~TimelinePart() = default;
};
struct TimelineClip : TimelinePart {
  double At = 0, Seconds = 0;
  double FadeIn = 0, FadeOut = 0;  // where clips overlap, they fade into each other by themselves
  double Time = 0;                 // since the clip's start
  float Weight = 0;                // 1 inside, less while it fades, 0 outside
};
struct TimelineTrack : TimelinePart {
  std::vector<std::shared_ptr<TimelineClip>> Clips;
  virtual void Mix(SceneObject* object) = 0;  // in each frame, and once more, with weights of 0, when it is over
};

}  // namespace engine
