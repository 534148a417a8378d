#pragma once

#include "game/data/items/item.h"

// Rewards that fly over the screen to their counters, and texts that tell how much it was. Places are screen pixels;
// a zero one is the middle.
namespace CollectEffect {

void ExecuteEffect(const Item& item, vec3 from, bool isHiddenOutsideHome = false);
void ExecuteTextEffect(const Item& item, vec3 from, bool isHiddenOutsideHome = false);
void ExecuteTextSimpleEffect(const Item& item, SceneObject& source);  // over a tower, only at home
void ExecuteSingleEffect(const Picture& sprite, vec3 from, vec3 to);

}  // namespace CollectEffect
