#pragma once

#include "game/data/tables/achievement.h"
#include "game/logic/feature_logic.h"

// Lifetime counters. Each climbs through the steps of its track; some steps give a better trophy.
class AchievementLogic : public FeatureLogic {
 public:
  static inline const Static<Event<int>> OnStepReached;  // its reward can be claimed
  Event<> OnReceiveTrophy;
  Event<> OnStepChanged;

  AchievementLogic();

  // ---- what the game reports
  void AddAchievementValue(int achievementType, int value);
  void SetAchievementValue(int achievementType, int value);

  // ---- how steps are numbered: the track, a hundred for each grade, and the step within it
  static int CalculateTypeIndex(int achievementIndex) { return TrackOfAchievement(achievementIndex); }
  static int CalculateNextGradeFirstIndex(int achievementIndex);
  static int GetLastAchievementTypeIndex(int achievementIndex) {
    return LastStepOfTrack(TrackOfAchievement(achievementIndex));
  }
  static int GetNextAchievementIndex(int achievementIndex);      // the last step returns itself
  static int GetPreviousAchievementIndex(int achievementIndex);  // the first step returns itself
  static int GetAchievementCondition(int achievementIndex);

  // ---- how far the player has come
  std::vector<int> GetAchievementTypeKeys() const;
  int GetAchievementIndex(int achievementType) const;  // the step that comes next
  int GetAchievementValue(int achievementIndex) const;
  int GetAchievementLevel(int achievementIndex) const;
  bool HasCompletedAllMissions(int achievementIndex) const;
  float GetTotalProgress() const;  // from 0 to 1
  int GetTotalPercent() const;

  // ---- claiming: GrantReward, then SetNextAchievementIndex
  bool IsAchievementGrantable(int achievementIndex) const;
  bool HasAchievementRewards() const { return !_grantableSteps.empty(); }
  bool TryAddRewardIndexToGrantableList(int achievementIndex);  // true if it was not in the list yet
  std::vector<Item> GrantReward(int achievementIndex);          // returns its items, except the trophy
  void SetNextAchievementIndex(int nextAchievementIndex);

  // ---- trophies: a track has one, which gets better
  bool HasTrophyReward(int achievementIndex) const;
  int GetTrophyIndex(int achievementIndex) const;                               // that this step gives
  int GetSavedTrophyIndex(int achievementIndex) const;                          // that the player has
  std::optional<std::string> TryGetChildTrophyName(int achievementType) const;  // of its model on the stand
  void SetTrophyGrantedDate(int achievementType);
  static std::optional<Item> GetItemReward(int achievementIndex);  // the first one that is not a trophy

  // ---- texts
  static std::string GetTrophyGradeText(int trophyIndex);
  static std::string GetTextColor(int trophyIndex);
  std::string GetTrophyTypeText(int achievementIndex) const;
  std::string GetGrantedTrophyNameText(int trophyIndex) const;
  std::string GetTrophyGrantedDate(int achievementIndex) const;
  std::string GetMissionTextWithDefaultColor(int trophyIndex) const;         // of the step that comes next
  std::string GetGrantedMissionText(int trophyIndex) const;                  // of the one claimed last
  std::string GetGrantedMissionTextWithDefaultColor(int trophyIndex) const;  // of the one before the current
  std::string GetGrantedMissionTextInLevelUp(int achievementIndex) const;    // of this one
  static std::string GetRewardText(int achievementIndex);
  static std::string GetAdRewardText();

 private:
  int LastClaimedStep(int trophyIndex) const;

  std::set<int> _grantableSteps, _toldSteps;
};
