#pragma once

#include "game/save/save_data_model.h"

// The player's progress on a track of achievements.
class AchievementModel : public SaveRecord {
 public:
  int Track;                   // 11000, 12000: the thousands of its steps
  int AchievementIndex;        // the next step
  int AchievementValue = 0;    // keeps counting from step to step, up to the goal of the last one
  DateTime TrophyGrantedDate;  // IsNever() until it is granted

  explicit AchievementModel(int index = 0);
  void Store(SaveFields& save) override;

  void SetAchievementIndex(int nextIndex);
  void AddAchievementValue(int value);
  void SetAchievementValue(int value);
  void ForceSetAchievementValue(int value);  // without this limit, for migration
  void SetTrophyGrantedDate();

 private:
  int Limit() const;
};

class AchievementDataModel : public SaveDataModel {
 public:
  Records<AchievementModel> AchievementModelDict{this, &AchievementModel::Track};

  SaveDataName TableName() const override { return SaveDataName::AchievementData; }
  void Store(SaveFields& save) override;

  void AddAchievementModel(int achievementType);
};
