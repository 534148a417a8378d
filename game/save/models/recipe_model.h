#pragma once

#include "game/data/items/item.h"
#include "game/data/tables/recipe.h"
#include "game/save/save_record.h"

// How well the cafe knows a menu. It levels up when each of its ingredient towers has brought enough experience.
class RecipeModel : public SaveRecord {
 public:
  static inline const Static<Event<>> OnIsNewChanged;
  static inline const Static<Event<int>> OnLevelUpAvailable;  // with the recipe

  int Index;
  int Level = 0;       // 0: locked
  bool IsNew = false;  // unlocked, but not looked at yet

  explicit RecipeModel(int index = 0);
  void Store(SaveFields& save) override;

  bool HasLevel() const { return Index != RecipeId::DripCoffee; }
  static int ExpToLeave(int level);
  int CalculateLevelUpCondition() const;  // the experience for the next level, including that of all earlier ones
  bool IsReachedCondition() const;
  bool IsLevelUpAvailable() const;
  int GetExp(int towerIndex) const;
  Item GetUpgradeCost() const;

  void AddExp(int towerIndex, int amount);  // ignores other towers; the table reports the change
  void SetExp(int towerIndex, int amount);  // for migration
  void Unlock();
  void LevelUp();
  void LevelUpToMaxLevel();
  void ClearIsNewFlag();
  void ToastLevelUpAvailableAlert();  // once for each level

 private:
  void FillExp();
  void RaiseLevelTo(int level);
  void SetIsNew(bool isNew);

  OrderedMap<int, int> _expByTowerIndexDict;
  bool _isLevelUpAvailableAlerted = false;
};
