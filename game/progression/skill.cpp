// What skills are worth, and how long they last.

#include "game/data/data_container.h"
#include "game/progression/skill_manager.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/save_data_container.h"

// 0 for a manager that the player does not have.
static int LevelOf(int manager) {
  auto model = Saved::Managers()->ManagerModelDict.Find(manager);
  return model ? model->Level : 0;
}

Skill::Skill(CasterType casterType, const DataTable::Skill& row, int casterIndex, double value, float duration)
    : SkillCasterType(casterType),
      Index(row.Index),
      SkillType(row.Type),
      TypeParam(row.TypeParam),
      CasterIndex(casterIndex),
      Value(value),
      Duration(duration) {
  // -1 marks a skill without an end: it never listens for ticks, so it does not remove itself.
  if (Duration == -1) return;
  CurrentDuration = Duration;
  // The countdown starts with construction, not when the skill is added to the manager.
  Listen(SkillManager::Instance()->OnTickDuration, &Skill::TickDuration);
}

void Skill::TickDuration() {
  // A broken second counts as a whole one: 2.5 goes to 1.5, 0.5 and then 0.
  CurrentDuration = std::max(0.f, CurrentDuration - 1);
  if (CurrentDuration > 0) return;
  StopListening(SkillManager::Instance()->OnTickDuration);
  // This may release the last owner of the skill, so no member may be touched afterwards.
  SkillManager::Instance()->RemoveSkill(*this);
}

// The fraction that the levels of a manager add to the fixed passive skill.
static double EfficiencyOf(int managerLevel) {
  double efficiency = 0;
  for (const auto& [level, row] : DataContainer::Instance()->ManagerLevelDict) {
    // Rows add up to and including the level: with 0.1 in each of the rows 1 to 3, level 3 gives
    // 0.3.
    if (level <= managerLevel) efficiency += row.AddSkillEfficiency;
  }
  return efficiency;
}

// With an efficiency of 0.3, a fixed skill of 20 is worth 26. The level is read only here, so a
// new level counts once the skill is rebuilt.
ManagerPassiveSkill::ManagerPassiveSkill(const DataTable::ManagerPassiveSkill& row, int manager, bool isFixedPassive)
    : Skill(CasterType::ManagerPassive, row, manager,
            isFixedPassive ? row.Value * (1 + EfficiencyOf(LevelOf(manager))) : row.Value) {}

ManagerActiveSkill::ManagerActiveSkill(const DataTable::ManagerActiveSkill& row, int manager)
    : Skill(CasterType::ManagerActive, row, manager, row.Type == Type::ChestReward ? 0 : row.Value0, row.Duration),
      Level(LevelOf(manager)) {
  if (row.Type != Type::ChestReward) return;
  Value0 = row.Value0;
  Value1 = row.Value1;
  Value2 = row.Value2;
  Value3 = row.Value3;
}

// With two or more menus, the rate is a percentage of the value: 10 at a rate of 150 gives 15.
ShowcaseSynergySkill::ShowcaseSynergySkill(const DataTable::ShowcaseSynergySkill& row, int casterIndex,
                                           int extraProductionRate)
    : Skill(CasterType::ShowcaseSynergy, row, casterIndex,
            row.MenuIndexes.size() < 2 ? row.Value : row.Value * extraProductionRate / 100) {
  CafeIndex = row.CafeIndex;
}
