#pragma once

#include "game/save/save_record.h"

// The progress of a mission of the player's first days.
class OnboardingQuestModel : public SaveRecord {
 public:
  int QuestIndex;
  int QuestMissionValue = 0;
  bool QuestMissionGranted = false;

  explicit OnboardingQuestModel(int questIndex = 0) : QuestIndex(questIndex) {}
  void Store(SaveFields& save) override;

  void AddOnboardingQuestValue(int value), SetOnboardingQuestValue(int value);  // up to what the mission asks for
  void SetPassMissionGranted(bool isGranted);
};
