#pragma once

// Plays the video of its scene, without the game's own sounds, and tells its end.
class VideoPlayerController : public Component {
 public:
  Answer<> Play();  // comes at the end, or when the player skips it
  void Skip();

  void Created() override;

 private:
  Ref<VideoPlayer> _videoPlayer;
  std::optional<Answer<>> _end;
};
