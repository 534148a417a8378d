#pragma once

// Plays the video of its scene, without the game's own sounds, and tells its end.
class VideoPlayerController : public Component {
 public:
  Answer<> Play();  // comes at the end, or when the player skips it
  void Skip();
  void Dispose();  // it stops, and nobody hears of its end

  void Created() override;
  void Destroyed() override { Dispose(); }

 private:
  Ref<VideoPlayer> _videoPlayer;
  std::optional<Answer<>> _end;
};
