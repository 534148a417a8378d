#pragma once

#include "game/save/save_record.h"

// A device's clock may be wrong by hours or by years, for one start or for weeks. When it leaps, there is no telling
// whether it was wrong before, is wrong now, or was right all along while the player was away. So the save remembers
// the latest stretches of time without a leap. After each leap it works out again when they were, the latest first:
//
// 1. A stretch that ended before the next one began was when its own clock says.
// 2. But if an earlier clock was ahead of it, and the current clock may be that one again, its own clock was behind.
// 3. A stretch with a wrong clock is placed right before the next one, so that no paid time runs out between them.
//
// `SavedMoments` then moves all moments in the save along with the stretches in which they were written.
//
// An empty battery puts the clock back by years at each start, until the device has asked for the time. Such a short
// stretch is forgotten as soon as the clock is back, and the stretch before it goes on; or it becomes the beginning of
// the next one, if the player was away. Otherwise, they would soon crowd out all others.
class ClockHistory : public SaveRecord {
 public:
  // What a leap of the clock means for everything in the save.
  struct Correction {
    // Turns a moment that was saved before the leap into the time when it really was.
    std::function<DateTime(DateTime)> Move;
    // Whether a day has begun since the clock was last seen; empty if the dates tell. Mostly nobody knows, so one
    // begins. But the day of an empty battery's clock counts, so it comes neither again when the clock is back, nor at
    // the next start with an empty battery.
    std::optional<bool> BeginsDay;
    DateTime LastSeen;    // by the clock before the leap
    bool IsLong = false;  // more than a night or a time zone
  };

  // A paid time that has ended, perhaps only because a clock was ahead.
  struct EndedTime : SaveRecord {
    std::string Paid;          // the key of its timer, or the index of its product
    DateTime Begin, End;       // when it was meant to begin and end
    DateTime Over;             // when the clock was first seen past its end
    int SecondsGivenBack = 0;  // so far
    int DaysPaid = 0;          // of a month of gems

    void Store(SaveFields& save) override;
  };
  std::vector<EndedTime> EndedTimes;

  void Store(SaveFields& save) override;
  // Saves of older versions noted wrong clocks among the timers.
  void TakeFromTimers(OrderedMap<std::string, DateTime>& timers);

  void GoOn(DateTime now);        // without a leap
  Correction Leap(DateTime now);  // only goes on if the leap is small
  // Whether the clock of an empty battery is not put right this time. Then its day counts after all.
  bool IsBatteryClockHereToStay() const;

  void AddEndedTime(const std::string& paid, DateTime begin, DateTime end, int daysPaid);
  TimeSpan LostOf(const EndedTime& time) const;  // to a wrong clock; 0 or less if it really came to its end

 private:
  struct Stretch : SaveRecord {
    DateTime Begin, End;  // by its own clock
    DateTime Place;       // of its end, by the current clock

    Stretch() = default;
    explicit Stretch(DateTime now);
    void Store(SaveFields& save) override;
    TimeSpan Length() const { return End - Begin; }
    DateTime PlaceOfBegin() const { return Place - Length(); }
    bool WasWrong() const;
  };

  size_t StretchOf(DateTime moment) const;
  void PlaceStretches();
  bool WasBehind(size_t index, DateTime latestEnd) const;
  bool WasBatteryEmpty() const;
  bool IsBackFromEmptyBattery(DateTime now) const;
  bool GoOnAfterEmptyBattery(DateTime now);
  int DaysBegunIn(const Stretch& stretch) const;
  bool KnowsWhenItBegan(const EndedTime& time) const;

  std::vector<Stretch> _stretches;  // the first one ended when the game was released
  DateTime _batteryClock;           // what the clock of an empty battery showed last
};
