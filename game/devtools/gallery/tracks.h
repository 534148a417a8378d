#pragma once

#include "game/cafe/scenery/timeline_tracks.h"

// A ShaderTrack for pictures.
class ShaderRawImageTrack : public ShaderTrack {
  Visual* TargetOn(SceneObject& object) const override { return object.Get<Image>(); }
};

// Turns the object from its current rotation to the given one, in degrees of the world.
struct RotationPlayableAsset : TimelineClip {
  vec3 Rotation{0};
};

class RotationTrack : public ClipTrack {
  void OnClipStarted(SceneObject& object, TimelineClip& clip) override;
  void OnClipPlaying(SceneObject& object, TimelineClip& clip) override;
  void OnClipEnded(SceneObject& object, TimelineClip& clip) override;

  quat _initialRotation{1, 0, 0, 0};
};
