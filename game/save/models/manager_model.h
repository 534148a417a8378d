#pragma once

#include "game/save/save_record.h"

// A manager that the player has. Further cards of it count as experience.
class ManagerModel : public SaveRecord {
 public:
  int Index;
  int Level = 1;                     // 0 only in windows, for a manager that the player does not have
  int Exp = 0;                       // may be enough for several levels
  std::vector<int> SkillIndexes;     // its passive skills
  bool IsSkillChangedDaily = false;  // they were redrawn today

  explicit ManagerModel(int index = 0) : Index(index) {}
  void Store(SaveFields& save) override;

  int Rarity() const;
  bool IsMaxLevel() const;
  bool IsLevelUpAvailable() const;
  int GetMaxOverallExp() const;  // all cards from its current level to the last one
  int GetMaxRequireExp() const;  // those that are still missing
  int GetMaxExp() const;         // for the next level
  std::string GetExpProgress() const;
  float GetExpProportion() const;

  void AddExp(int exp);
  void LevelUp();
  void AddSkillsIfAvailable();
  void RandomPickSkill();  // redraws all skills
  void SetSkillChangedDaily();
  void OnDailyReset();
  void SetLevelForMigration(int level);
  void SetExpForMigration(int exp);
};
