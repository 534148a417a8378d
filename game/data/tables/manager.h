#pragma once

#include "game/data/tables/row.h"

namespace DataTable {
ENUM(ManagerSkillType, Cook, Reward, Sales)
ENUM(ManagerActiveSkillAnimType, Standing, Moving, Flying)

struct Manager : Row {
  int Index = 0;
  int Rarity = 0;
  std::string ClickSound;
  ManagerSkillType SkillType{};
  ManagerActiveSkillAnimType ActiveSkillAnimType{};
  int ActiveSkillIndex = 0, FixedPassiveSkillIndex = 0;

  int GetKey() { return Index; }
};

struct ManagerLevel : Row {
  int Level = 0;
  int NeedCard = 0;              // for the next level
  float AddSkillEfficiency = 0;  // added to the fixed passive skill, as a fraction of its value
  float AddPassiveSkill = 0;     // the number of passive skills: summed over the levels, rounded down

  int GetKey() { return Level; }
};

// The chance to draw a manager. A manager with the weight 0 can't be drawn.
struct ManagerPercentage : Row {
  int Index = 0;
  std::string NormalPercentage, SpecialPercentage;  // as the player reads them
  uint32_t Normal = 0, Special = 0;                 // weights

  int GetKey() { return Index; }
};

// The rewards that managers with a reward skill can give.
struct ManagerSkillReward : Row {
  int Key = 0;  // the thousands are the grade
  ItemType RewardType{};
  int RewardAmount = 0, RewardIndex = 0;

  ::Item RewardItem;
  int GetKey();
};
}  // namespace DataTable
