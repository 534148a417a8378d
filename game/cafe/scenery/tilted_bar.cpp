/*
 * Turns the drip tower's object about z within 0.3 seconds, if there is a tower.
 */
#include "game/cafe/scenery/tilted_bar.h"

#include "game/cafe/towers/drip_tower.h"

FIELDS(TiltedBar)

void TiltedBar::Turn(float degrees) {
  constexpr double seconds = 0.3;
  if (auto bar = DripTower::Get()) bar->Object().TurnTo(FromDegrees({0, 0, degrees}), seconds);
}
