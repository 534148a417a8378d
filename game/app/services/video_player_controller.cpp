/*
 * Plays a video and reports its end through _end, the answer that Play hands out. Skip gives that
 * answer, both when the video ends by itself and when the player cuts it short, while Dispose
 * drops it.
 */
#include "game/app/services/video_player_controller.h"

#include "game/app/scenes/scene_control.h"
#include "game/app/services/sound_manager.h"
#include "game/cafe/camera_manager.h"

FIELDS(VideoPlayerController)

void VideoPlayerController::Created() {
  _videoPlayer = Object().Get<VideoPlayer>();
  _videoPlayer->Prepare();
}

Answer<> VideoPlayerController::Play() {
  auto sound = SoundManager::Instance();
  sound->SetVolume(SoundChannel::BGM, 0);
  sound->SetVolume(SoundChannel::SFX, 0);
  sound->RestoreVolume(SoundChannel::Video);
  CameraManager::Instance()->SetActiveCamera(CameraType::Main, false);  // the cafe may already be loaded
  _end.emplace();
  Listen(_videoPlayer->OnEnded, &VideoPlayerController::Skip);
  _videoPlayer->Play();
  return *_end;
}

void VideoPlayerController::Skip() {
  // Emptying _end first makes a second call harmless: it returns before it touches the volumes
  // again.
  auto end = std::exchange(_end, {});
  if (!end) return;
  SoundManager::Instance()->ApplyVolumePreferences();
  SoundManager::Instance()->SetVolume(SoundChannel::Video, 0);
  end->Give();
}

void VideoPlayerController::Dispose() {
  // Comes before Stop, so if stopping raised OnEnded, Skip would find nothing to answer.
  _end.reset();
  if (auto player = std::exchange(_videoPlayer, {})) player->Stop();
}

void VideoPlayerController::Destroyed() {
  Dispose();
  // The main camera comes back on only if a cafe is loaded to be seen.
  if (CameraManager::HasInstance())
    CameraManager::Instance()->SetActiveCamera(CameraType::Main, !SceneControl::IsCafeSceneUnloaded());
}
