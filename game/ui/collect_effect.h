#pragma once

#include "game/data/items/item.h"

// Rewards that fly across the screen to their counters, and texts with their amounts. Places are in screen pixels; zero
// means the middle of the screen.
namespace CollectEffect {

void ExecuteEffect(const Item& item, vec3 from = vec3(0), bool isHiddenOutsideHome = false, bool isSilent = false);
void ExecuteEffectWithText(const Item& item, vec3 from = vec3(0), bool isHiddenOutsideHome = false);
void UpdateCollectEffectDestination(ItemType type, vec3 place);  // while no counter shows that type

void ExecuteTextEffect(const Item& item, vec3 from, bool isHiddenOutsideHome = false);
// The first amount changes into the second. The added percentage appears below it, in red.
void ExecuteTextEffect(const Item& before, const Item& after, float addedPercentage, vec3 from,
                       bool isHiddenOutsideHome = false);
void ExecuteTextSimpleEffect(const Item& item, SceneObject& source);  // over a tower, only at home

struct SingleEffect {
  double Duration = 1;
  float Scale = 1.5f;
  bool HasBubblePop = true;
  Action OnComplete = {};
};
void ExecuteSingleEffect(const Picture& sprite, vec3 from, vec3 to, const SingleEffect& effect = {});
void CreateBubblePopEffect(vec3 place);

}  // namespace CollectEffect
