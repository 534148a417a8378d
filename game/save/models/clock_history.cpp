#include "game/save/models/clock_history.h"

#include "game/foundation/date_time_util.h"
#include "game/foundation/server_clock.h"
#include "game/save/models/time_data_model.h"

namespace {

constexpr std::chrono::hours LongNight{36};    // a shorter absence does not count as a leap
constexpr std::chrono::hours LittleWrong{12};  // such as a wrong time zone, which loses nothing that matters
constexpr std::chrono::days LongBehind{90};    // only an empty battery puts a clock back this far
constexpr std::chrono::minutes SoonRight{10};  // by then a device has asked for the time, if it can
constexpr std::chrono::minutes Between{2};     // two stretches
constexpr size_t MostStretches = 30, MostEndedTimes = 10;

// The very first stretch ends here, because any earlier clock is wrong.
const auto OpeningDay = DateTime::Of(2024, 1, 1, 0, 0, 0, DateTime::Utc);

// Many moments are stored to the minute. If stretches had seconds, each leap would take some from these moments.
DateTime WholeMinute(DateTime time) { return time - TimeSpan(time.Ticks % TimeSpan(std::chrono::minutes(1)).count()); }

bool IsLittle(TimeSpan leap) { return leap > -LittleWrong && leap < LongNight; }

}  // namespace

ClockHistory::Stretch::Stretch(DateTime now) : Begin(WholeMinute(now)), End(Begin), Place(Begin) {}

void ClockHistory::Stretch::Store(SaveFields& save) {
  save("b", Begin, "e", End, "p", Place);
  if (!save.IsReading()) return;
  for (auto time : {&Begin, &End, &Place}) *time = WholeMinute(*time);  // older versions stored seconds, too
}

bool ClockHistory::Stretch::WasWrong() const { return std::chrono::abs(Place - End) > LittleWrong; }

void ClockHistory::EndedTime::Store(SaveFields& save) {
  save("paid", Paid, "b", Begin, "e", End, "ovr", Over, "back", SecondsGivenBack, "dys", DaysPaid);
}

void ClockHistory::Store(SaveFields& save) {
  save("evn", _stretches, "end", EndedTimes, "bat", _batteryClock);
  if (_stretches.size() == 1) _stretches.clear();  // a history has at least two
}

// ---- the clock goes on

void ClockHistory::GoOn(DateTime now) {
  if (_stretches.empty()) _stretches = {Stretch(OpeningDay), Stretch(now)};
  auto& latest = _stretches.back();
  latest.End = latest.Place = WholeMinute(now);
  latest.Begin = std::min(latest.Begin, latest.End);
}

ClockHistory::Correction ClockHistory::Leap(DateTime now) {
  Correction leap{.LastSeen = _stretches.empty() ? now : _stretches.back().End};
  if (IsLittle(now - leap.LastSeen)) {
    leap.Move = [now](DateTime moment) { return std::min(moment, now); };
    if (IsBatteryClockHereToStay()) {
      leap.BeginsDay = true;
      _batteryClock = {};
    }
    GoOn(now);
    return leap;
  }
  leap.IsLong = true;
  auto before = *this;
  if (IsBackFromEmptyBattery(now)) {
    leap.BeginsDay = GoOnAfterEmptyBattery(now);
    PlaceStretches();
  } else {
    if (WasBatteryEmpty() && _stretches.back().End < now - LongBehind) _batteryClock = _stretches.back().End;
    _stretches.emplace_back(now);
    PlaceStretches();
    if (_stretches.end()[-2].WasWrong()) leap.BeginsDay = DaysBegunIn(_stretches.back()) > 0;
  }
  leap.Move = [before, after = _stretches, now](DateTime moment) {
    auto index = before.StretchOf(moment);
    auto& stretch = before._stretches[index];
    bool isForgotten = index == after.size();  // then it has only just ended
    auto shift = isForgotten ? now - stretch.Place : after[index].PlaceOfBegin() - stretch.PlaceOfBegin();
    return std::min(moment + shift, now);
  };
  // While the clock is wrong, they lie close together, and what happened in the first one would move to the second.
  if (_stretches.size() > (_stretches[1].WasWrong() ? 2 * MostStretches : MostStretches)) {
    _stretches.erase(_stretches.begin() + 1);
    // What began in it can no longer be judged.
    std::erase_if(EndedTimes, [&before](auto& time) { return before.StretchOf(time.Begin) == 1; });
  }
  return leap;
}

// Searches by place. Some moments are later than the end of their stretch, because that was not saved any more.
size_t ClockHistory::StretchOf(DateTime moment) const {
  size_t i = 1;  // nothing is older than the opening
  while (i + 1 < _stretches.size() && moment >= _stretches[i + 1].PlaceOfBegin()) i++;
  return i;
}

void ClockHistory::PlaceStretches() {
  auto next = _stretches.back().PlaceOfBegin();
  for (size_t i = _stretches.size() - 1; i-- > 0;) {
    auto& stretch = _stretches[i];
    auto latestEnd = next - Between;
    stretch.Place = stretch.End > latestEnd || WasBehind(i, latestEnd) ? latestEnd : stretch.End;
    next = stretch.PlaceOfBegin();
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

// ---- an empty battery

bool ClockHistory::WasBatteryEmpty() const {
  if (_stretches.size() < 3) return false;  // the first one is the opening
  auto &battery = _stretches.back(), &before = _stretches.end()[-2], &earlier = _stretches.end()[-3];
  if (battery.End >= before.End - LongBehind || battery.Length() >= LittleWrong) return false;
  // It shows a time that has passed, or goes on from its last one. A later time is that of the earlier clock, which is
  // back after one that was ahead.
  return battery.Begin < std::max(earlier.End, _batteryClock) + LongNight || battery.Begin >= before.Begin;
}

// Whether the clock before the latest one shows what it would show by now, or later if this battery is known.
bool ClockHistory::IsBackFromEmptyBattery(DateTime now) const {
  if (!WasBatteryEmpty()) return false;
  auto& battery = _stretches.back();
  auto away = now - _stretches.end()[-2].End - battery.Length();
  return IsLittle(away) || (away >= LongNight && IsLittle(battery.Begin - _batteryClock));
}

// Returns whether more days have passed than the player has had in the meantime.
bool ClockHistory::GoOnAfterEmptyBattery(DateTime now) {
  auto& battery = _stretches.back();
  auto lastSeen = _stretches.end()[-2].End, start = WholeMinute(now) - battery.Length();
  bool beginsDay = DateTimeUtil::LocalDaysBetween(lastSeen, now) > DaysBegunIn(battery);
  _batteryClock = battery.End;
  if (IsLittle(start - lastSeen))
    _stretches.pop_back();
  else
    battery.Begin = start;  // the player was away before it
  GoOn(now);
  return beginsDay;
}

// The clock of an empty battery may show the same day at each start.
int ClockHistory::DaysBegunIn(const Stretch& stretch) const {
  if (!IsLittle(stretch.Begin - _batteryClock)) return 1 + DateTimeUtil::LocalDaysBetween(stretch.Begin, stretch.End);
  return std::max(0, DateTimeUtil::LocalDaysBetween(_batteryClock, stretch.End));
}

bool ClockHistory::IsBatteryClockHereToStay() const {
  return !_stretches.empty() && _stretches.back().Length() >= SoonRight && DaysBegunIn(_stretches.back()) == 0;
}

// ---- paid times that have run out

void ClockHistory::AddEndedTime(const std::string& paid, DateTime begin, DateTime end, int daysPaid) {
  auto leap = _stretches.empty() ? OpeningDay : _stretches.back().Begin;
  if (begin > leap - Between) return;  // it ran from beginning to end without a leap
  auto& time = EndedTimes.emplace_back();
  time.Paid = paid;
  time.Begin = begin;
  time.End = end;
  time.Over = std::max(end, leap);
  time.DaysPaid = daysPaid;
  if (EndedTimes.size() > MostEndedTimes) EndedTimes.erase(EndedTimes.begin());
}

TimeSpan ClockHistory::LostOf(const EndedTime& time) const {
  // The clock of an empty battery cannot tell, and another wrong one only when it has passed the end.
  if (!KnowsWhenItBegan(time) && time.End > _stretches.back().End) return TimeSpan(0);
  auto lost = time.End - time.Over;
  // Each stretch with a wrong clock may have begun a day before its place.
  for (auto i = StretchOf(time.Over); i < _stretches.size() && _stretches[i].WasWrong(); i++)
    lost += std::chrono::days(1);
  return std::min(lost, time.End - time.Begin);
}

// Whether it began by the current clock, or this clock agrees with an earlier one.
bool ClockHistory::KnowsWhenItBegan(const EndedTime& time) const {
  auto agrees = [](auto& stretch) { return stretch.End > OpeningDay && !stretch.WasWrong(); };
  bool isByCurrent = StretchOf(time.Begin) + 1 == _stretches.size();
  return std::any_of(_stretches.begin() + 1, _stretches.end() - (isByCurrent ? 0 : 1), agrees);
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
  GoOn(std::clamp(latestOf(timers), *lastDay, ServerClock::DateTimeUtcNow()));  // the player stayed for longer
  if (putBack.empty() || before.empty()) return;
  _stretches.back().Begin = WholeMinute(std::min(latestOf(putBack), *lastDay));
  Stretch other(longBefore.empty() ? latestOf(before) : std::min(latestOf(before), latestOf(longBefore)));
  other.Place = _stretches.back().Begin - Between;
  _stretches.insert(_stretches.end() - 1, other);
}
