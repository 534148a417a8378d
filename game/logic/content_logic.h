#pragma once

#include "game/logic/feature_logic.h"
#include "game/data/items/content.h"

// Which features of the game are open for the player.
class ContentLogic : public FeatureLogic {
 public:
  Event<ContentType> OnContentUnlocked;  // once for each
  bool IsContentUnlocked(ContentType type) { return false; }
  void CheckContentUnlock() {}
};
