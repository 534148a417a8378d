/*
 * Moves a timeline on by the clock each frame while it plays and poses the objects at the new
 * time.
 */
namespace engine {

FIELDS(TimelinePlayer, Current, Time, Speed, OnPlayed, OnStopped, Stop)

void TimelinePlayer::Play(const Timeline& timeline, TimelineEnd end) {
  Current = timeline;
  Time = 0;
  _end = end;
  _begin = Clock::Frame();
  _isPlaying = true;
  _poser.Restart();
  Pose();
  OnPlayed.Raise();
}

void TimelinePlayer::Stop() {
  // The flag falls before the event, so a listener may call Play, and a second Stop raises
  // nothing.
  if (!std::exchange(_isPlaying, false)) return;
  _poser.Release();
  OnStopped.Raise();
}

void TimelinePlayer::Animate() {
  if (!_isPlaying) return;
  bool isLoop = _end == TimelineEnd::Loop, isNew = _begin == Clock::Frame();
  // Copied, since a call made by Pass may play another timeline and replace Current meanwhile.
  auto timeline = Current;
  auto begin = _begin;
  int ends = timeline.Pass(Time, isNew ? 0 : Clock::Delta() * Speed, isLoop, Object());
  if (!_isPlaying || _begin != begin) return;  // one of the calls has stopped it or played another timeline
  Time = timeline.Moment(Time, isLoop);
  Pose();
  if (ends > 0 && _begin == begin && _end == TimelineEnd::None) Stop();
}

void TimelinePlayer::Pose() {
  _poser.Begin();
  _poser.Show(Current, Time);
  _poser.End();
}

void TimelinePlayer::Disabled() { Stop(); }

}  // namespace engine
