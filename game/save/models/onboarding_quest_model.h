#pragma once

#include "game/save/save_record.h"

// The progress of a mission of the player's first days.
class OnboardingQuestModel : public SaveRecord {
 public:
  int QuestIndex;
  int QuestMissionValue = 0;
  bool QuestMissionGranted = false;
  std::set<int> ReachedTowers;  // by their build order, for UpgradeManyTower: a renovation resets towers

  explicit OnboardingQuestModel(int questIndex = 0) : QuestIndex(questIndex) {}
  void Store(SaveFields& save) override;

  // Up to the mission's goal.
  void AddOnboardingQuestValue(int value);
  void SetOnboardingQuestValue(int value);
  void AddReachedTower(int buildIndex);
  void SetOnboardingQuestIndex(int questIndex);
  void SetPassMissionGranted(bool isGranted);
};
