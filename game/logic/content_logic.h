#pragma once

#include "game/data/items/content.h"
#include "game/data/tables/content_unlock.h"
#include "game/logic/feature_logic.h"

// Which features of the game are open for the player, by stories and fame.
class ContentLogic : public FeatureLogic {
 public:
  Event<ContentType> OnContentUnlocked;  // once for each

  ContentLogic();
  bool IsContentUnlocked(ContentType type);
  void CheckContentUnlock();      // tells what has opened; fame and new scenes lead here
  void Unlock(ContentType type);  // a story has come to it

 private:
  std::vector<ContentType> _lockedContents;
};
