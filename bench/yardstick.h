#pragma once

#include "bench/measure.h"

// Measures how slow the machine is at the moment. Other work on it slows down the game, and also a fixed piece of work
// of the same kind, which is timed now and then during a measurement. With that, a time can be converted to what it
// would be on a quiet machine. So if a figure misses its bound, the game itself has become slower.
class Yardstick {
 public:
  struct Kind {
    void (*Work)();
    double UsualSeconds;  // while the machine has little else to do
  };
  static const Kind Thinking;  // goes over thousands of small objects
  static const Kind Opening;   // the same, when a new window has just pushed them out of the caches
  static const Kind Painting;  // lays one picture over another
  static const Kind Starting;  // fills new memory and reads a text

  explicit Yardstick(const Kind& kind) : _kind(kind) {
    _kind.Work();  // the first time also allocates its memory
    Measure();
  }

  // The measured seconds of the work, without those of the yardstick and not yet converted.
  template <class Work>
  double SecondsOf(int times, Work work) {
    constexpr double often = 0.01;
    double seconds = 0;
    for (int i = 0; i < times; i++) {
      double one = ::SecondsOf(1, work);
      seconds += one;
      _sinceLast += one;
      if (_sinceLast > often) Measure();
    }
    return seconds;
  }
  void Measure();

  double OnUsualDay(double seconds) const { return seconds * _times * _kind.UsualSeconds / _seconds; }
  double Seconds() const { return _seconds; }  // the time taken by the yardstick itself

 private:
  const Kind& _kind;
  double _sinceLast = 0;
  double _seconds = 0;
  int _times = 0;
};
