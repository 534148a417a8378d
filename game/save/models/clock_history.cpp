#include "game/save/models/clock_history.h"

#include "game/foundation/date_time_util.h"
#include "game/foundation/server_clock.h"
#include "game/save/models/time_data_model.h"

namespace {

constexpr std::chrono::hours LongNight{36};    // a shorter absence does not count as a leap
constexpr std::chrono::hours LittleWrong{12};  // such as a wrong time zone, which loses nothing that matters
constexpr std::chrono::minutes Between{2};     // two stretches, because some moments are stored to the minute
constexpr size_t MostStretches = 30, MostEndedTimes = 10;

// The very first stretch ends here, because any earlier clock is wrong.
const auto OpeningDay = DateTime::Of(2024, 1, 1, 0, 0, 0, DateTime::Utc);

bool IsLittle(TimeSpan leap) { return leap > -LittleWrong && leap < LongNight; }

}  // namespace

void ClockHistory::Stretch::Store(SaveFields& save) { save("b", Begin, "e", End, "p", Place); }

bool ClockHistory::Stretch::WasWrong() const { return std::chrono::abs(Place - End) > LittleWrong; }

void ClockHistory::EndedTime::Store(SaveFields& save) {
  save("paid", Paid, "b", Begin, "e", End, "ovr", Over, "back", SecondsGivenBack);
}

void ClockHistory::Store(SaveFields& save) {
  save("evn", _stretches, "end", EndedTimes);
  if (_stretches.size() == 1) _stretches.clear();  // a history has at least two
}

// ---- the clock goes on

void ClockHistory::GoOn(DateTime now) {
  if (_stretches.empty()) _stretches = {Stretch(OpeningDay), Stretch(now)};
  auto& latest = _stretches.back();
  latest.Begin = std::min(latest.Begin, now);
  latest.End = latest.Place = now;
}

ClockHistory::Move ClockHistory::Leap(DateTime now) {
  if (_stretches.empty() || IsLittle(now - _stretches.back().End)) {
    GoOn(now);
    return [now](DateTime moment) { return std::min(moment, now); };
  }
  auto before = *this;
  PlaceStretches(now);
  auto move = [before, after = _stretches, now](DateTime moment) {
    auto stretch = before.StretchOf(moment);
    return std::min(moment + (after[stretch].Place - before._stretches[stretch].Place), now);
  };
  _stretches.emplace_back(now);
  if (_stretches.size() > MostStretches) _stretches.erase(_stretches.begin() + 1);
  return move;
}

// Searches by place. Moments noted after the latest stretch was saved belong to it, too.
size_t ClockHistory::StretchOf(DateTime moment) const {
  size_t i = 1;  // nothing is older than the opening
  while (i + 1 < _stretches.size() && moment >= _stretches[i].Place + std::chrono::seconds(1)) i++;
  return i;
}

void ClockHistory::PlaceStretches(DateTime now) {
  auto next = now;
  for (size_t i = _stretches.size(); i-- > 0;) {
    auto& stretch = _stretches[i];
    auto latestEnd = next - Between;
    stretch.Place = stretch.End > latestEnd || WasBehind(i, latestEnd) ? latestEnd : stretch.End;
    next = stretch.Place - stretch.Length();
  }
}

// Whether an earlier clock, had it gone on, would have been ahead when this stretch began, and may be right now.
bool ClockHistory::WasBehind(size_t index, DateTime latestEnd) const {
  auto& stretch = _stretches[index];
  TimeSpan between{};
  for (size_t i = index; i-- > 0; between += _stretches[i].Length()) {
    auto shown = _stretches[i].End + between;
    if (shown > stretch.Begin + LittleWrong && shown + stretch.Length() < latestEnd + LittleWrong) return true;
  }
  return false;
}

// ---- paid times that have run out

void ClockHistory::AddEndedTime(const std::string& paid, DateTime begin, DateTime end) {
  auto leap = _stretches.empty() ? OpeningDay : _stretches.back().Begin;
  if (begin > leap - Between) return;  // it ran from beginning to end without a leap
  auto& time = EndedTimes.emplace_back();
  time.Paid = paid;
  time.Begin = begin;
  time.End = end;
  time.Over = std::max(end, leap);
  if (EndedTimes.size() > MostEndedTimes) EndedTimes.erase(EndedTimes.begin());
}

TimeSpan ClockHistory::LostOf(const EndedTime& time) const {
  auto lost = time.End - time.Over;
  // Each stretch with a wrong clock may have begun a day before its place.
  for (auto i = StretchOf(time.Over); i < _stretches.size() && _stretches[i].WasWrong(); i++)
    lost += std::chrono::days(1);
  return std::min(lost, time.End - time.Begin);
}

// ---- saves of older versions

// "was" is the time when the clock was put back, "was_" and a name is what a moment was before that, "was_was_" is the
// same for a second time, and "over_" and a name is the end of a paid time.
void ClockHistory::TakeFromTimers(OrderedMap<std::string, DateTime>& timers) {
  auto take = [&](std::string_view prefix) {
    OrderedMap<std::string, DateTime> taken;
    for (auto& [key, moment] : timers)
      if (key.starts_with(prefix)) taken[key.substr(prefix.size())] = moment;
    for (auto& [name, moment] : taken) timers.erase(std::string(prefix) + name);
    return taken;
  };
  auto latestOf = [](auto& taken) { return taken.empty() ? DateTime() : std::ranges::max(std::views::values(taken)); };
  auto ended = take("over_"), longBefore = take("was_was_"), before = take("was_"), putBack = take("was");
  auto lastDay = timers.Find(TimeDataModel::TimerKey::LastDailyReset);
  if (!lastDay) return;

  _stretches = {Stretch(OpeningDay)};
  for (auto& [paid, end] : ended) {
    auto begin = end - DateTimeUtil::Constant::PaidMonth;
    if (begin > *lastDay) continue;  // the clock was wrong when it ended, or on the last day
    auto& time = EndedTimes.emplace_back();
    time.Paid = paid;
    time.Begin = begin;
    time.End = end;
    time.Over = std::max(end, *lastDay);  // the timer holds the start of the last day
    if (begin > _stretches.back().End) _stretches.emplace_back(begin);
  }
  if (*lastDay > ServerClock::DateTimeUtcNow()) {  // the clock was ahead, and there is no telling since when
    _stretches.clear();
    return;
  }
  _stretches.emplace_back(*lastDay);
  if (putBack.empty() || before.empty()) return;
  _stretches.back().Begin = std::min(latestOf(putBack), *lastDay);
  Stretch other(longBefore.empty() ? latestOf(before) : std::min(latestOf(before), latestOf(longBefore)));
  other.Place = _stretches.back().Begin - Between;
  _stretches.insert(_stretches.end() - 1, other);
}
