#pragma once

#include "game/save/save_data_model.h"

// The player's way on a track of achievements.
class AchievementModel : public SaveRecord {
 public:
  int Track;                   // 11000, 12000: the thousands of its steps
  int AchievementIndex;        // the step that comes next
  int AchievementValue = 0;    // counts on from step to step, up to what the last one asks for
  DateTime TrophyGrantedDate;  // never: not yet

  explicit AchievementModel(int index = 0);
  void Store(SaveFields& save) override;

  void SetAchievementIndex(int nextIndex);
  void AddAchievementValue(int value);
  void SetAchievementValue(int value);
  void ForceSetAchievementValue(int value);  // without that limit, for migration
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
