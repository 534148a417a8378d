#pragma once

#include "game/data/data_container.h"
#include "game/ui/windows/world/cafe_opening.h"

// Whether the player can spend this much cash. Once the next cafe is in sight, its price is put aside.
inline bool CanSpareCash(double amount) {
  constexpr double inSight = 0.75;  // of the fame that it requires
  for (auto& [index, row] : DataContainer::Instance()->CafeDict) {
    CafeOpening cafe(index);
    if (cafe.IsPurchased) continue;
    if (cafe.Fame >= inSight * cafe.RequireFame) amount += cafe.Price.Amount;
    break;
  }
  return Item::HasEnough({ItemType::Cash, amount});
}
