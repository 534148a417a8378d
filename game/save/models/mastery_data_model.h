#pragma once

#include "game/data/tables/mastery.h"
#include "game/save/save_data_model.h"

// What the cafe learns by doing. Experience is never spent.
class MasteryModel : public SaveRecord {
 public:
  // With the mastery. OnUpgradeCompleted also passes the previous level.
  static inline const Static<Event<int>> OnLevelUpAvailable;
  static inline const Static<Event<int>> OnLevelUp;
  static inline const Static<Event<int, int>> OnUpgradeCompleted;

  int Index;
  int Level = 0;  // 0: locked
  int Exp = 0;

  explicit MasteryModel(int index = 0) : Index(index) {}
  void Store(SaveFields& save) override;

  bool IsLevelUpAvailable() const;
  void Unlock();
  void AddExp(int exp);
  void LevelUp();
  void ToastLevelUpAvailableAlert();  // once for each level

 private:
  bool _isLevelUpAvailableAlerted = false;
};

class MasteryDataModel : public SaveDataModel {
 public:
  Records<MasteryModel> MasteryModelDict{this, &MasteryModel::Index};

  SaveDataName TableName() const override { return SaveDataName::MasteryData; }
  void Store(SaveFields& save) override;
  void Verify() const override;

  int GetMasteryLevel(int masteryIndex) const;
  const DataTable::Mastery* GetMasteryData(int masteryIndex) const;  // of level 1 while it is locked
  int GetMasteryValue(int masteryIndex) const;  // what its level gives, such as the size of a crew: Param0
  void AddMasteryExp(int masteryIndex, int exp);
  void UnlockMastery(int masteryIndex);
  void UpgradeMastery(int masteryIndex);  // when its countdown is over

 private:
  MasteryModel& GetOrAdd(int masteryIndex);
};
