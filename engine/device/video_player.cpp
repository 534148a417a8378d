/*
 * Plays a timeline through a TimelinePlayer on the same object, adding one if needed, and raises
 * OnEnded once the player's time reaches the clip's length.
 */
namespace engine {

FIELDS(VideoPlayer, Clip, OnPrepared, OnEnded, Prepare, Play, Stop)

void VideoPlayer::Prepare() {
  After(NextFrame(), [this] { OnPrepared.Raise(); });
}

void VideoPlayer::Play() {
  auto player = Object().Get<TimelinePlayer>();
  if (!player) player = &Object().Add<TimelinePlayer>();
  if (player->IsPlaying()) Stop();
  player->Play(Clip, TimelineEnd::Hold);  // the last picture stays until Stop
  After(Until([=, this] { return player->Time >= Clip.Seconds(); }), [this] { OnEnded.Raise(); });
}

void VideoPlayer::Stop() {
  // Ends the wait begun in Play, or OnEnded could still come.
  StopRoutines();
  if (auto player = Object().Get<TimelinePlayer>()) player->Stop();
}

void VideoPlayer::Disabled() { Stop(); }

}  // namespace engine
