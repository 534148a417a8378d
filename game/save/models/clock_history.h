#pragma once

#include "game/save/save_record.h"

// A device's clock may be wrong: by hours or by years, for one start or for weeks. When it leaps, nothing tells whether
// it was wrong before, is wrong now, or was right all the time while the player was away. So the save remembers the
// last stretches of time in which the clock went evenly, and after each leap it places them anew, the latest one first:
//
// 1. A stretch that ended before the next one began lies where its own clock says.
// 2. But if an earlier clock was ahead of it, and the clock of now may be that one again, it was behind.
// 3. A stretch whose clock was wrong lies right before the next one, so that no paid time runs out between them.
//
// `SavedMoments` then moves all moments of the save along with the stretches in which they were written.
class ClockHistory : public SaveRecord {
 public:
  // When something was that had another date before the clock leapt.
  using Move = std::function<DateTime(DateTime)>;

  // A paid time that is over, perhaps only because a clock was ahead.
  struct EndedTime : SaveRecord {
    std::string Paid;          // the key of its timer, or the index of its product
    DateTime Begin, End;       // between which it was to last
    DateTime Over;             // when the clock was seen past its end
    int SecondsGivenBack = 0;  // so far

    void Store(SaveFields& save) override;
  };
  std::vector<EndedTime> EndedTimes;

  void Store(SaveFields& save) override;
  // Saves of older versions kept what they knew of wrong clocks among the timers.
  void TakeFromTimers(OrderedMap<std::string, DateTime>& timers);

  void GoOn(DateTime now);  // evenly
  Move Leap(DateTime now);  // or go on, where it is not far
  DateTime LatestLeap() const { return _stretches.back().Begin; }

  void AddEndedTime(const std::string& paid, DateTime begin, DateTime end);
  TimeSpan LostOf(const EndedTime& time) const;  // by a wrong clock; not above 0 when it has come to its end

 private:
  struct Stretch : SaveRecord {
    DateTime Begin, End;  // by its own clock
    DateTime Place;       // of its end, by the clock of now

    Stretch() = default;
    explicit Stretch(DateTime now) : Begin(now), End(now), Place(now) {}
    void Store(SaveFields& save) override;
    TimeSpan Length() const { return End - Begin; }
    bool WasWrong() const;
  };

  size_t StretchOf(DateTime moment) const;
  void PlaceStretches(DateTime now);
  bool WasBehind(size_t index, DateTime latestEnd) const;

  std::vector<Stretch> _stretches;  // the first one ended when the game was opened to players
};
