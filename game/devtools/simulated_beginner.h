#pragma once

#include "game/devtools/habit.h"

// Plays like a patient beginner, by touches. How it uses each feature is up to that feature's habit. This class decides
// whose turn it is, and leaves the windows in which no habit has anything to do.
class SimulatedBeginner {
 public:
  // If names are given, only those habits get turns at home. The others still handle the windows that open.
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
  Habit* _leader = nullptr;  // had the last turn at home, so it is the first to handle windows that open
  int _touchesAway = 0;      // since the home screen was last on top
  double _waited = 0;
};
