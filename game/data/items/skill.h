#pragma once

#include "game/data/tables/skill.h"

ENUM(SkillCasterType, CoffeeBean, CoffeeBeanCollection, ManagerActive, ManagerFixedPassive, ManagerPassive,
     ManagerCollection, Boost, SuddenQuest, ShowcaseSynergy, InteriorCollection)

// A bonus in force. `SkillManager` holds the skills of all casters and adds them up.
class Skill : public Listener {
 public:
  using Type = ::SkillType;
  using CasterType = ::SkillCasterType;

  ::SkillCasterType SkillCasterType;
  int Index;  // of its row
  ::SkillType SkillType;
  int TypeParam;
  int CasterIndex;  // the bean, manager or collection that brings it
  double Value;
  float Duration;                // seconds; -1: for good
  float CurrentDuration = 0;     // seconds left
  std::optional<int> CafeIndex;  // the only one that it helps

  double GetSkillValue() const { return Value; }
  std::string GetUpgradeValue() const;  // as an addition to another value

  // The whole sentence, and one with the places TARGET and VALUE beside the name of the target.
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

// The fixed one of a manager grows with the manager's level.
struct ManagerPassiveSkill : Skill {
  ManagerPassiveSkill(const DataTable::ManagerPassiveSkill& row, int manager, bool isFixedPassive);
};

struct ManagerActiveSkill : Skill {
  int Level;                                           // of the manager
  int Value0 = 0, Value1 = 0, Value2 = 0, Value3 = 0;  // only of ChestReward, whose Value is 0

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
