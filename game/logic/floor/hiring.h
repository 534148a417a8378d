#pragma once

#include "game/foundation/big_number.h"

class TowerModel;

// Mice for the crews of the ingredient towers.
namespace Hiring {

BigNumber PriceOf(const TowerModel& tower);  // of its next mouse, in cheese; some are free
bool HasRoom(const TowerModel& tower);
bool CanHire(const TowerModel& tower);  // the tower has room, and the player can pay
int Hire(TowerModel& tower);            // after CanHire; returns the fame gained

}  // namespace Hiring
