#pragma once

#include "engine/view/poser.h"

namespace engine {

// One property of one object over the course of a timeline.
struct TimelineLine {
  struct Step {
    double At = 0, Seconds = 0;
    vec3 From{0}, To{0};
    Ease Curve = Ease::OutQuad;
    vec3 ValueAt(double time) const;
  };
  std::string Object;  // the path below the player; empty for its own
  Movement What = Movement::Move;
  std::vector<Step> Steps;  // by time

  vec3 ValueAt(double time) const;
};

struct TimelineData : AssetData {
  struct Cue {  // something that happens at a certain time
    double At = 0;
    std::string Object;
    std::function<void(SceneObject&)> Run;
  };
  struct TrackPlan {
    std::string Object;
    std::function<std::shared_ptr<TimelineTrack>()> Make;
  };
  double Length = 0;
  std::vector<TimelineLine> Lines;
  std::vector<Cue> Cues;
  std::vector<TrackPlan> Tracks;

  SceneObject* Find(SceneObject& player, const std::string& path) const;  // if it is missing, that is logged once
};

}  // namespace engine
