#pragma once

#include "game/app/scenes/scene_control.h"
#include "game/data/data_container.h"
#include "game/ui/windows/world/cafe_opening.h"

// Whether so much cash can be spent. Once the next cafe is in sight, its price is put aside.
inline bool CanSpareCash(double amount) {
  constexpr double inSight = 0.75;  // of the fame that it asks for
  if (int next = SceneControl::CurrentCafeIndex() + 1; DataContainer::Instance()->CafeDict.contains(next)) {
    CafeOpening cafe(next);
    if (!cafe.IsPurchased && cafe.Fame >= inSight * cafe.RequireFame) amount += cafe.Price.Amount;
  }
  return Item::HasEnough({ItemType::Cash, amount});
}
