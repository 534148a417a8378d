#pragma once

#include "game/foundation/big_number.h"

// Plays as a patient beginner: takes what is offered, brews for each guest, hires mice, levels the cheapest tower, and
// saves up for a new one when that takes less than two minutes. The next cafe is bought as soon as it can be. All of it
// is done by touches; only what lies beside the screen is reached without a finger.
class SimulatedBeginner {
 public:
  void AfterFrame(double seconds);

 private:
  static constexpr double Pause = 2.5;  // seconds to look and think before a touch
  void TouchSomething(), PlayAtHome(), HireMouse(), BuildTower(), ChooseSeat(), LevelUp(), ChooseCafe();
  bool TakeBubble();
  bool IsSavingForTower() const;
  void NoteIncome();

  double _waited = 0;
  BigNumber _coins, _earnedInMinute;
};
