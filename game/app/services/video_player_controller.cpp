#include "game/app/services/video_player_controller.h"

FIELDS(VideoPlayerController)

void VideoPlayerController::Created() {
  _videoPlayer = Object().Get<VideoPlayer>();
  _videoPlayer->Prepare();
}

Answer<> VideoPlayerController::Play() {
  _end.emplace();
  Listen(_videoPlayer->OnEnded, &VideoPlayerController::Skip);
  _videoPlayer->Play();
  return *_end;
}

void VideoPlayerController::Skip() {
  if (auto end = std::exchange(_end, {})) end->Give();
}
