#pragma once

#include "game/data/tables/skill.h"

ENUM(SkillCasterType, CoffeeBean, CoffeeBeanCollection, ManagerActive, ManagerFixedPassive, ManagerPassive,
     ManagerCollection, Boost, SuddenQuest, ShowcaseSynergy, InteriorCollection)

// An active bonus. `SkillManager` holds the skills of all casters and adds them up.
class Skill : public Listener {
 public:
  using Type = ::SkillType;
  using CasterType = ::SkillCasterType;

  ::SkillCasterType SkillCasterType;
  int Index;  // of its row
  ::SkillType SkillType;
  int TypeParam;
  int CasterIndex;  // the bean, manager or collection that gives it
  double Value;
  float Duration;                // seconds; -1: permanent
  float CurrentDuration = 0;     // seconds left
  std::optional<int> CafeIndex;  // the only cafe that it helps; empty: all

  double GetSkillValue() const { return Value; }
  std::string GetUpgradeValue() const;  // as an addition to another value

  // The whole sentence. The last one returns it with the placeholders TARGET and VALUE, and the name of the target.
  std::string GetSkillDescription() const { return GetSkillDescription(SkillType, TypeParam, Value); }
  static std::string GetSkillDescription(Type type, int typeParam, double value);
  static std::pair<std::string, std::string> GetSkillDescription(Type type, int typeParam);

  // The same skill of the same caster.
  bool operator==(const Skill& other) const {
    return SkillCasterType == other.SkillCasterType && Index == other.Index && CasterIndex == other.CasterIndex;
  }

 protected:
  Skill(CasterType casterType, const DataTable::Skill& row, int casterIndex, double value, float duration = -1);

 private:
  void TickDuration();
};

struct CoffeeBeanSkill : Skill {
  CoffeeBeanSkill(const DataTable::CoffeeBeanSkill& row, int bean)
      : Skill(CasterType::CoffeeBean, row, bean, row.Value) {}
};

struct CoffeeBeanCollectionSkill : Skill {
  CoffeeBeanCollectionSkill(const DataTable::CoffeeBeanCollectionSkill& row, int collection)
      : Skill(CasterType::CoffeeBeanCollection, row, collection, row.Value) {}
};

struct ManagerCollectionSkill : Skill {
  ManagerCollectionSkill(const DataTable::ManagerCollectionSkill& row, int collection)
      : Skill(CasterType::ManagerCollection, row, collection, row.Value) {}
};

struct InteriorCollectionSkill : Skill {
  InteriorCollectionSkill(const DataTable::InteriorCollectionSkill& row, int collection)
      : Skill(CasterType::InteriorCollection, row, collection, row.Value) {}
};

struct BoostSkill : Skill {
  explicit BoostSkill(const DataTable::BoostSkill& row) : Skill(CasterType::Boost, row, -1, row.Value) {}
};

// A manager's fixed passive skill grows with the manager's level.
struct ManagerPassiveSkill : Skill {
  ManagerPassiveSkill(const DataTable::ManagerPassiveSkill& row, int manager, bool isFixedPassive);
};

struct ManagerActiveSkill : Skill {
  int Level;                                           // of the manager
  int Value0 = 0, Value1 = 0, Value2 = 0, Value3 = 0;  // only for ChestReward, whose Value is 0

  ManagerActiveSkill(const DataTable::ManagerActiveSkill& row, int manager);
};

struct SuddenQuestSkill : Skill {
  explicit SuddenQuestSkill(const DataTable::SuddenQuestSkill& row)
      : Skill(CasterType::SuddenQuest, row, 0, row.Value, row.Duration) {}
};

struct ShowcaseSynergySkill : Skill {
  // Menus that go together are worth more in a better showcase.
  ShowcaseSynergySkill(const DataTable::ShowcaseSynergySkill& row, int casterIndex, int extraProductionRate);
};
