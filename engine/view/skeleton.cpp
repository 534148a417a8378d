/*
 * Plays timelines on numbered tracks and poses the figure from them. Animate steps the time of
 * each track, raises OnCompleted at the ends of passes, and then lets Pose show all tracks through
 * the Poser. Listeners may replace or remove tracks meanwhile, so Step finds its track again by
 * the number that Play gave it.
 */
namespace engine {

FIELDS(Skeleton, Set, OnCompleted)

void Skeleton::Play(int track, const std::string& animation, bool isLoop) {
  _tracks[track] = {animation, Timeline::Of(Set, animation), isLoop, ++_played, Clock::Frame()};
  // Soften records what is shown now, so it must come before Pose.
  _poser.Soften();
  Pose();
}

void Skeleton::Rest(int track) {
  if (!_tracks.erase(track)) return;
  _poser.Soften();
  Pose();
}

void Skeleton::RestAfter(int track, double seconds) {
  auto playing = _tracks.find(track);
  if (playing == _tracks.end()) return;
  auto& [animation, clip, isLoop, number, begin, time, restAt] = playing->second;
  // A loop rests at the end of its current pass: at time 5 with a length of 2, that is (2 + 1) * 2
  // = 6.
  restAt = seconds > 0 ? seconds : (isLoop ? std::floor(time / clip.Length()) + 1 : 1) * clip.Length();
}

void Skeleton::Clear() {
  _tracks.clear();
  _poser.Soften();
  Pose();
}

std::string Skeleton::Current(int track) const {
  auto playing = _tracks.find(track);
  return playing == _tracks.end() ? "" : playing->second.Animation;
}

Skeleton::Track* Skeleton::Find(int track, int64_t number) {
  auto playing = _tracks.find(track);
  return playing == _tracks.end() || playing->second.Number != number ? nullptr : &playing->second;
}

void Skeleton::Animate() {
  std::vector<std::pair<int, int64_t>> playing;  // listeners may play something else
  for (auto& [track, now] : _tracks) playing.emplace_back(track, now.Number);
  for (auto [track, number] : playing) Step(track, number);
  Pose();
}

void Skeleton::Step(int track, int64_t number) {
  auto playing = Find(track, number);
  if (!playing) return;
  // Time stands still in the frame of Play, so the first moment is not skipped.
  double seconds = playing->Begin == Clock::Frame() ? 0 : Clock::Delta();
  seconds = std::min(seconds, playing->RestAt - playing->Time);
  auto clip = playing->Clip;
  int ends = clip.Pass(playing->Time, seconds, playing->IsLoop, Object());
  for (; ends > 0 && Find(track, number); ends--) OnCompleted.Raise(track);
  playing = Find(track, number);
  if (playing && playing->Time >= playing->RestAt) Rest(track);
}

void Skeleton::Pose() {
  _poser.Begin();
  // Highest track first, because the Poser keeps the first change to a limb.
  for (auto playing = _tracks.rbegin(); playing != _tracks.rend(); playing++) {
    auto& track = playing->second;
    _poser.Show(track.Clip, track.Clip.Moment(track.Time, track.IsLoop));
  }
  _poser.End();
}

void Skeleton::Wear(const std::vector<std::string>& skins) {
  auto dress = [&](auto& dress, SceneObject& object) -> void {
    for (auto& part : object.Children()) {
      // Parts without a tag stay as they are, but their children are still visited.
      if (!part->Tag.empty()) part->SetActive(std::ranges::count(skins, part->Tag));
      dress(dress, *part);
    }
  };
  dress(dress, Object());
}

}  // namespace engine
