#pragma once

#include "game/save/save_record.h"

// A manager that the player has. Further cards of it count as experience.
class ManagerModel : public SaveRecord {
 public:
  int Index;
  int Level = 1;                     // 0 only where windows show one that the player does not have
  int Exp = 0;                       // may be enough for several levels
  std::vector<int> SkillIndexes;     // its passive skills
  bool IsSkillChangedDaily = false;  // they were drawn anew today

  explicit ManagerModel(int index = 0) : Index(index) {}
  void Store(SaveFields& save) override;

  int Rarity() const;
  bool IsMaxLevel() const;
  bool IsLevelUpAvailable() const;
  int GetMaxOverallExp() const;  // all cards that it takes from its level to the last one
  int GetMaxRequireExp() const;  // those of them that it still lacks
  int GetMaxExp() const;         // for the next level
  std::string GetExpProgress() const;
  float GetExpProportion() const;

  void AddExp(int exp);
  void LevelUp();
  void AddSkillsIfAvailable();
  void RandomPickSkill();  // draws all skills anew
  void SetSkillChangedDaily();
  void OnDailyReset();
  void SetLevelForMigration(int level);
  void SetExpForMigration(int exp);
};
