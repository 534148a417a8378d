#pragma once

#include "game/data/items/item.h"

// Coins and the like that fly to their counter.
namespace CollectEffect {

inline void ExecuteEffect(const Item& item, vec3 position, bool isHiddenOutsideHome) {}

}  // namespace CollectEffect
