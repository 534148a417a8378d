/*
 * Plays a clip once and shifts the object along with it. Play shows the first pose at once,
 * Animate advances it, and reaching the end stops it.
 */
namespace engine {

FIELDS(Feedback, Clip, Destination, IsReversed, OnPlayed, Play, Stop)

void Feedback::Play() {
  _isPlaying = true;
  _time = 0;
  _begin = Clock::Frame();
  _poser.Restart();
  Pose();
  OnPlayed.Raise();
}

void Feedback::Stop() { _isPlaying = false; }
void Feedback::Disabled() { Stop(); }

void Feedback::Animate() {
  if (!_isPlaying) return;
  double seconds = _begin == Clock::Frame() ? 0 : Clock::Delta();
  if (Clip.Pass(_time, seconds, false, Object()) > 0) Stop();
  // Also runs after Stop, so the final moment is shown.
  Pose();
}

void Feedback::Pose() {
  double length = Clip.Length(), moment = Clip.Moment(_time, false);
  // With a length of 2, 0.5 seconds shows the moment 1.5.
  if (IsReversed) moment = length - moment;
  _poser.Begin();
  if (Destination != vec3(0))
    _poser.Change(Object(), Movement::Move, Destination * Eased(Ease::OutQuad, static_cast<float>(moment / length)));
  _poser.Show(Clip, moment);
  _poser.End();
}

}  // namespace engine
