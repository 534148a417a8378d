#pragma once

#include "game/foundation/big_number.h"
#include "game/logic/feature_logic.h"

// The showcases with finished menus.
class ShowcaseLogic : public FeatureLogic {
 public:
  void CalculateSynergy() {}
  std::vector<int> GetRegisteredMenus(int showcaseIndex) { return {}; }
  std::vector<int> GetShowcaseSynergies(int showcaseIndex) { return {}; }
  int GetExtraProductionRate(int showcaseIndex) { return 0; }
  bool IsShowcaseFull(int showcaseIndex) { return true; }
  void EnqueueMenu(int showcaseIndex, int menuIndex, const BigNumber& price) {}
  void SellMenu(int showcaseIndex) {}  // one, at the player's word
};
