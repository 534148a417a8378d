#pragma once

#include "game/devtools/habit.h"

// Plays as a patient beginner, by touches. What it does about each feature is told by that feature's habit; this class
// decides whose turn it is, and leaves the windows in which no habit has anything to do.
class SimulatedBeginner {
 public:
  // With names, only those habits get turns at home. The others still answer the windows that come up.
  explicit SimulatedBeginner(const std::vector<std::string>& onlyHabits = {});

  void AfterFrame(double seconds);

 private:
  struct Seat {
    std::unique_ptr<::Habit> Habit;
    bool PlaysAtHome = true;
    int PassedOver = 0;  // turns at home since it was last asked
  };

  void TouchSomething();
  void PlayAtHome();
  bool PlayIn(WindowName window);

  std::vector<Seat> _seats;
  Habit* _leader = nullptr;  // had the last turn at home, so what has opened since is first of all its business
  int _touchesAway = 0;      // since the home screen was last on top
  double _waited = 0;
};
