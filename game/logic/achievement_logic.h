#pragma once

#include "game/data/tables/achievement.h"
#include "game/logic/feature_logic.h"

// Lifetime counters with steps and trophies. A type is an `AchievementTrack`.
class AchievementLogic : public FeatureLogic {
 public:
  static int GetLastAchievementTypeIndex(int achievementIndex) {
    return LastStepOfTrack(TrackOfAchievement(achievementIndex));
  }
  void SetAchievementValue(int achievementType, int value) {}
  void AddAchievementValue(int achievementType, int value) {}
  bool HasAchievementRewards() { return false; }

  // ---- trophies: a track has one, which gets better
  bool HasTrophyReward(int achievementIndex) const;
  int GetTrophyIndex(int achievementIndex) const;       // that this step gives
  int GetSavedTrophyIndex(int achievementIndex) const;  // that the player has
  static std::string GetTrophyGradeText(int trophyIndex);
  std::string GetTrophyTypeText(int achievementIndex) const;
  std::string GetTrophyGrantedDate(int achievementIndex) const;
  std::string GetMissionTextWithDefaultColor(int trophyIndex) const;       // of the step that comes next
  std::string GetGrantedMissionTextInLevelUp(int achievementIndex) const;  // of this one
};
