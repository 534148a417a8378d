#include "engine/assets/asset_tag.h"

namespace engine {

struct TimelineData : AssetData {
  double Length = 0;
};

namespace {
Asset ReadTimeline(const FileElement& tag) {
  auto data = std::make_shared<TimelineData>();
  data->Length = ReadNumber(tag.Text("seconds"));
  return Timeline(data);
}
ASSET_TAG("timeline", Timeline, ReadTimeline)
}  // namespace

double Timeline::Seconds() const { return _data ? _data->Length : 0; }

FIELDS(TimelinePlayer, Current, Time, Speed, OnPlayed, OnStopped, Stop)

void TimelinePlayer::Play(const Timeline& timeline, TimelineEnd end) {
  Current = timeline;
  Time = 0;
  _end = end;
  _isPlaying = true;
  OnPlayed.Raise();
}

void TimelinePlayer::Stop() {
  if (std::exchange(_isPlaying, false)) OnStopped.Raise();
}

void TimelinePlayer::Animate() {
  if (!_isPlaying) return;
  Time += Clock::Delta() * Speed;
  if (Time < Current.Seconds() || Time < 0) return;
  if (_end == TimelineEnd::Loop && Current.Seconds() > 0)
    Time = std::fmod(Time, Current.Seconds());
  else
    Time = Current.Seconds();
  if (_end == TimelineEnd::None) Stop();
}

void TimelinePlayer::Disabled() { Stop(); }

}  // namespace engine
