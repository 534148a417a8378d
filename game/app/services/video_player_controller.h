#pragma once

// Plays the video of its scene, without the game's own sounds. Its picture covers the cafe until the scene is unloaded.
class VideoPlayerController : public Component {
 public:
  Answer<> Play();  // answers when the video ends or the player skips it
  void Skip();
  void Dispose();  // stops the video; Play then never answers

  void Created() override;
  void Destroyed() override;

 private:
  Ref<VideoPlayer> _videoPlayer;
  std::optional<Answer<>> _end;
};
