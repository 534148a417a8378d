#pragma once

#include "game/data/tables/tower.h"

// A floor that has grown has room for more towers, and they teach new menus. It leads players back to older cafes.
namespace GrownFloor {

const DataTable::BuildOrder* NextTower(int cafeIndex);  // null if the floor has not grown yet, or is full
bool IsCalling(int cafeIndex);                          // a next tower exists, and can be paid or the cold brew is full
bool IsInReach(int cafeIndex);                          // it can be paid within a day
bool IsWorthAVisit(int cafeIndex);                      // it calls, and the player is elsewhere
bool IsAnyWorthAVisit();

}  // namespace GrownFloor
