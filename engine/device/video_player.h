#pragma once

namespace engine {

// A video is a timeline that plays on the player's own objects.
struct VideoPlayer : Component {
  Timeline Clip;
  Event<> OnPrepared, OnEnded;  // OnEnded comes at the video's end, not from Stop

  void Prepare();
  void Play();
  void Stop();
  void Disabled() override;
};

}  // namespace engine
