#pragma once

#include "game/logic/feature_logic.h"
#include "game/foundation/big_number.h"

// The cafes: which one is open, what they earn, their fame, medals and renovations.
class CafeLogic : public FeatureLogic {
 public:
  Event<int, int> OnFameChanged;  // cafe, fame
  Event<int> OnPrestigeChanged;
  int CurrentCafeIndex() { return 0; }
  int CafeCount() { return 0; }
  int MedalCount() { return 0; }
  int MaxFame(int cafeIndex) { return INT_MAX; }
  int CurrentFame(int cafeIndex) { return 0; }
  int CurrentMedalIndex(int cafeIndex) { return 0; }
  bool IsFameReached(int cafeIndex, int fame) { return false; }
  BigNumber CalculateCoinIncomePerSecond() { return {}; }
  BigNumber CalculateMouseCoinIncomePerSecond() { return {}; }
  int CalculateTowerLevelOverall(int cafeIndex) { return 0; }
  bool DidPrestigeAtLeastOnce() { return false; }
  int GetPrestigeCount() { return 0; }
  int GetPrestigeCountOf(int cafeIndex) { return 0; }
};
