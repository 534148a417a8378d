#pragma once

#include "bench/measure.h"

// Tells how slow the machine is at the moment. Its other work slows the game down, and as much a fixed piece of work of
// the same kind, which is done now and then between what is measured. So a figure can be told as on a usual day, and
// when it misses its bound, the game has become slower.
class Yardstick {
 public:
  struct Kind {
    void (*Work)();
    double UsualSeconds;  // while the machine has little else to do
  };
  static const Kind Thinking;  // goes over thousands of small objects
  static const Kind Painting;  // lays one picture over another
  static const Kind Starting;  // fills new memory and reads a text

  explicit Yardstick(const Kind& kind) : _kind(kind) {
    _kind.Work();  // the first time it takes its memory
    Measure();
  }

  // The true seconds of the work alone.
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
  double Seconds() const { return _seconds; }  // that the yardstick itself has taken

 private:
  const Kind& _kind;
  double _sinceLast = 0;
  double _seconds = 0;
  int _times = 0;
};
