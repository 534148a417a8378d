#pragma once

#include "game/logic/feature_logic.h"

// Lifetime counters with steps and trophies. Tracks are multiples of 1000; their steps follow.
class AchievementLogic : public FeatureLogic {
 public:
  static int GetLastAchievementTypeIndex(int achievementIndex) { return achievementIndex / 1000 * 1000 + 400; }
  void SetAchievementValue(int achievementType, int value) {}
  void AddAchievementValue(int achievementType, int value) {}
  bool HasAchievementRewards() { return false; }
};
