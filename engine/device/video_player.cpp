namespace engine {

FIELDS(VideoPlayer, Clip, OnPrepared, OnEnded, Prepare, Play, Stop)

void VideoPlayer::Prepare() {
  After(NextFrame(), [this] { OnPrepared.Raise(); });
}

void VideoPlayer::Play() {
  auto player = Object().Get<TimelinePlayer>();
  if (!player) player = &Object().Add<TimelinePlayer>();
  Listen(player->OnStopped, &VideoPlayer::End);
  player->Play(Clip, TimelineEnd::None);
}

void VideoPlayer::Stop() {
  auto player = Object().Get<TimelinePlayer>();
  if (!player) return;
  StopListening(player->OnStopped);
  player->Stop();
}

void VideoPlayer::End() {
  auto player = Object().Get<TimelinePlayer>();
  StopListening(player->OnStopped);
  if (player->Time >= Clip.Seconds()) OnEnded.Raise();  // otherwise it was disabled
}

void VideoPlayer::Disabled() { Stop(); }

}  // namespace engine
