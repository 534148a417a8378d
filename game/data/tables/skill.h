#pragma once

#include "game/data/tables/row.h"

ENUM(SkillType, None, AddTowerSellPrice, MultiplyTowerSellPrice, AddMenuSellPrice, MultiplyMenuSellPrice,
     AddMenuCategorySellPrice, MultiplyMenuCategorySellPrice, IncreaseMenuTowerSpeed, AddWorkerEfficiency,
     ReduceManagerSkillCoolTime, DutchRefill, AddDutchTowerEfficiency, AddDutchTowerCapacity, AddTipBoxReward,
     AddCheeseBoxReward, AddSpeedBoostBoxReward, ReduceMasteryUpgradeTime, ReduceCoinTicketPrice,
     ReduceMouseCoinTicketPrice, ChestReward, AddRestTowerIncome)

// The skills that the player's possessions give, with a table for each source.
namespace DataTable {
struct Skill : Row {
  int Index = 0;
  SkillType Type{};
  int TypeParam = 0;  // the tower, menu or menu category that it helps; 0: all

  int GetKey() { return Index; }
};

struct ValueSkill : Skill {
  int Value = 0;
};

struct CoffeeBeanSkill : ValueSkill {};
struct BoostSkill : ValueSkill {};

// Active when a collection is complete.
struct CollectionSkill : ValueSkill {
  std::vector<int> ElementIndexes;
};

struct CoffeeBeanCollectionSkill : CollectionSkill {
  int Param_01 = 0, Param_02 = 0, Param_03 = 0, Param_04 = 0, Param_05 = 0, Param_06 = 0, Param_07 = 0, Param_08 = 0;

  int GetKey();
};

struct ManagerCollectionSkill : CollectionSkill {
  int ManagerIndex_1 = 0, ManagerIndex_2 = 0, ManagerIndex_3 = 0;
  int ManagerIndex_4 = 0, ManagerIndex_5 = 0, ManagerIndex_6 = 0;

  int GetKey();
};

struct InteriorCollectionSkill : CollectionSkill {
  int Param_01 = 0, Param_02 = 0, Param_03 = 0, Param_04 = 0, Param_05 = 0;
  int Param_06 = 0, Param_07 = 0, Param_08 = 0, Param_09 = 0, Param_10 = 0;

  int GetKey();
};

struct ManagerActiveSkill : Skill {
  int Value0 = 0, Value1 = 0, Value2 = 0, Value3 = 0;  // for ChestReward the weights of the four rarities
  int Duration = 0, CoolTime = 0;                      // seconds
};

struct ManagerPassiveSkill : ValueSkill {
  int Rarity = 0;  // managers of this rarity or higher can learn it
};

struct SuddenQuestSkill : ValueSkill {
  int Duration = 0;  // seconds
  int Rarity = 0;
};

// Menus that go together in the showcase.
struct ShowcaseSynergySkill : ValueSkill {
  int CafeIndex = 0, Level = 0;
  int MenuIndex_1 = 0, MenuIndex_2 = 0, MenuIndex_3 = 0, MenuIndex_4 = 0;

  std::vector<int> MenuIndexes;
  int GetKey();
};
}  // namespace DataTable
