/*
 * Rotates an object over the length of a clip, from the rotation it had at the start to the clip's
 * own.
 */
#include "game/devtools/gallery/tracks.h"

FIELDS(ShaderRawImageTrack)
FIELDS(RotationPlayableAsset, Rotation)
FIELDS(RotationTrack)

void RotationTrack::OnClipStarted(SceneObject& object, TimelineClip&) { _initialRotation = object.Rotation(); }

void RotationTrack::OnClipPlaying(SceneObject& object, TimelineClip& clip) {
  // A clip without length counts as finished; 0.5 s into a clip of 2 s gives 0.25.
  auto share = static_cast<float>(clip.Seconds > 0 ? std::clamp(clip.Time / clip.Seconds, 0.0, 1.0) : 1);
  auto wanted = FromDegrees(dynamic_cast<RotationPlayableAsset&>(clip).Rotation);
  object.SetRotation(glm::slerp(_initialRotation, wanted, share));
}

void RotationTrack::OnClipEnded(SceneObject& object, TimelineClip& clip) {
  if (clip.Time >= clip.Seconds) OnClipPlaying(object, clip);  // because no frame falls exactly on its end
}
