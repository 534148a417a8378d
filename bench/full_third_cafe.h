#pragma once

#include "tests/late_game.h"

constexpr int FullCrew = 10;  // the most that an ingredient tower can ever have

// The most that the game ever has to compute and show: the third cafe with every tower, full crews, five managers, a
// full showcase and all that fame brings to the floor and to the home screen, which is open.
class FullThirdCafe : public LateGame {
 public:
  FullThirdCafe();  // throws if anything of that is missing

  static void ChangeWeather();  // the light then changes in every frame, for some seconds
};
