#pragma once

#include "game/save/save_record.h"

// Asks for a number of servings of one menu before a deadline.
class SuddenQuestModel : public SaveRecord {
 public:
  DateTime QuestEndDate;
  int TargetMenuIndex = 0, TargetMenuCount = 0;
  int ReadyMenuCount = 0;
  int LocalTermIndex = 0;  // the number of its title
  int RewardSkillIndex = 0;
  bool IsCompleted = false;

  SuddenQuestModel() = default;
  SuddenQuestModel(int targetMenuIndex, int targetMenuCount, int questDurationMinute, int rewardSkillIndex);
  void Store(SaveFields& save) override;

  void AddReadyMenuCount(int count);
  void Reset(int targetMenuIndex, int targetMenuCount, int questDurationMinute, int rewardSkillIndex);

 private:
  void Begin(int targetMenuIndex, int targetMenuCount, int questDurationMinute, int rewardSkillIndex);
};
