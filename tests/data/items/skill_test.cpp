#include "game/data/items/skill.h"

#include <gmock/gmock.h>

#include "game/progression/skill_manager.h"

TEST(Skill, TakesItsValueFromTheRow) {
  DataTable::ManagerActiveSkill active{{.Type = SkillType::AddWorkerEfficiency}, 150, 1, 2, 3, 90};
  EXPECT_EQ(ManagerActiveSkill(active, 13000).GetSkillValue(), 150);
  active.Type = SkillType::ChestReward;
  EXPECT_EQ(ManagerActiveSkill(active, 13000).GetSkillValue(), 0);
  EXPECT_EQ(ManagerActiveSkill(active, 13000).Value3, 3);

  DataTable::ShowcaseSynergySkill synergy;
  synergy.Value = 15;
  synergy.MenuIndexes = {20000};
  EXPECT_EQ(ShowcaseSynergySkill(synergy, 1, 150).GetSkillValue(), 15);
  synergy.MenuIndexes = {20000, 20100};
  EXPECT_EQ(ShowcaseSynergySkill(synergy, 1, 150).GetSkillValue(), 22);
}

TEST(Skill, CountsDownItsDuration) {
  DataTable::SuddenQuestSkill row;
  row.Duration = 2;
  SuddenQuestSkill skill(row);
  auto manager = SkillManager::Instance();
  manager->OnTickDuration.Raise();
  EXPECT_EQ(skill.CurrentDuration, 1);
  manager->OnTickDuration.Raise();
  EXPECT_EQ(skill.CurrentDuration, 0);
  EXPECT_FALSE(manager->OnTickDuration.HasListeners());
}
