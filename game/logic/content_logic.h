#pragma once

#include "game/data/items/content.h"
#include "game/data/tables/content_unlock.h"
#include "game/logic/feature_logic.h"

// Which features the player has unlocked, through stories and fame.
class ContentLogic : public FeatureLogic {
 public:
  Event<ContentType> OnContentUnlocked;  // once for each

  ContentLogic();
  bool IsContentUnlocked(ContentType type);
  void CheckContentUnlock();      // reports what has unlocked; called after new fame and scene changes
  void Unlock(ContentType type);  // when a story unlocks it

 private:
  std::vector<ContentType> _lockedContents;
};
