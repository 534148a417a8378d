#pragma once

#include "game/foundation/big_number.h"

class TowerModel;

// Mice for the crews of the ingredient towers.
namespace Hiring {

BigNumber PriceOf(const TowerModel& tower);  // of its next mouse, in cheese; some are a present
bool HasRoom(const TowerModel& tower);
bool CanHire(const TowerModel& tower);  // it has room, and the player enough for the price
int Hire(TowerModel& tower);            // who calls it has checked both. The fame that it brings

}  // namespace Hiring
