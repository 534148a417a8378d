/*
 * Builds skills from table rows written by hand and checks their value, duration, description and
 * effects. The SkillTest cases need just the rules and the save that RuleTest sets up. The last
 * test boots a whole game, because it counts the particle objects that CreateSkillEffects puts
 * into the scene and follows the skill camera over time.
 */
#include "game/data/items/skill.h"

#include "game/cafe/camera_manager.h"
#include "game/cafe/showcase/menu.h"
#include "game/cafe/skill_effects.h"
#include "game/cafe/towers/menu_tower.h"
#include "game/foundation/components/removal.h"
#include "game/progression/skill_manager.h"
#include "tests/rule_test.h"
#include "tests/simulated_player.h"
#include "texts/Skill.h"
#include "texts/Tower.h"

namespace {

struct SkillTest : RuleTest {};

TEST_F(SkillTest, TakesItsValueFromTheRow) {
  DataTable::ManagerActiveSkill active{{.Type = SkillType::AddWorkerEfficiency}, 150, 1, 2, 3, 90};
  EXPECT_EQ(ManagerActiveSkill(active, 13000).GetSkillValue(), 150);
  active.Type = SkillType::ChestReward;
  // A chest reward has no single value, so it reports 0 although the row still holds 150. Its
  // numbers are read from fields such as Value3.
  EXPECT_EQ(ManagerActiveSkill(active, 13000).GetSkillValue(), 0);
  EXPECT_EQ(ManagerActiveSkill(active, 13000).Value3, 3);

  DataTable::ShowcaseSynergySkill synergy;
  synergy.Value = 15;
  synergy.MenuIndexes = {20000};
  EXPECT_EQ(ShowcaseSynergySkill(synergy, 1, 150).GetSkillValue(), 15);
  synergy.MenuIndexes = {20000, 20100};
  // With two menus the last argument counts as a percentage: 15 * 150 / 100 is 22.5, cut to 22. A
  // single menu keeps the plain 15.
  EXPECT_EQ(ShowcaseSynergySkill(synergy, 1, 150).GetSkillValue(), 22);
}

TEST_F(SkillTest, AFixedSkillGrowsWithItsManager) {
  DataTable::ManagerPassiveSkill row;
  row.Value = 10;
  // The manager is not in the save yet, so even a fixed skill has the plain value of its row.
  EXPECT_EQ(ManagerPassiveSkill(row, 10000, true).GetSkillValue(), 10);
  Saved::Managers()->AddManager(10000, 1);
  auto& levels = DataContainer::Instance()->ManagerLevelDict;
  Saved::Managers()->ManagerModelDict.Find(10000)->Level = 4;
  // At level 4 the bonuses of the levels 2 and 4 are added together before they multiply the
  // value. Bonuses of 0.1 and 0.2 would give 10 * 1.3 = 13.
  EXPECT_NEAR(ManagerPassiveSkill(row, 10000, true).GetSkillValue(),
              10 * (1 + levels.at(2).AddSkillEfficiency + levels.at(4).AddSkillEfficiency), 0.01);
  EXPECT_EQ(ManagerPassiveSkill(row, 10000, false).GetSkillValue(), 10);
}

TEST_F(SkillTest, CountsDownItsDuration) {
  DataTable::SuddenQuestSkill row;
  row.Duration = 2;
  SuddenQuestSkill skill(row);
  auto& tick = SkillManager::Instance()->OnTickDuration;
  tick.Raise();
  EXPECT_EQ(skill.CurrentDuration, 1);
  tick.Raise();
  EXPECT_EQ(skill.CurrentDuration, 0);
  // The skill still exists here, so it must have stopped listening by itself when its duration
  // reached 0.
  EXPECT_FALSE(tick.HasListeners());
}

TEST_F(SkillTest, DescribesItsTarget) {
  DataTable::ManagerPassiveSkill row;
  row.Type = SkillType::AddTowerSellPrice;
  row.TypeParam = 10000;
  row.Value = 7;
  std::string text = ManagerPassiveSkill(row, 1, false).GetSkillDescription();
  EXPECT_NE(text.find(ScriptLocalization::Tower::_10000()), std::string::npos) << text;
  EXPECT_NE(text.find("7"), std::string::npos) << text;
  // A target of 0 stands for all towers and selects a text of its own.
  EXPECT_EQ(Skill::GetSkillDescription(SkillType::AddTowerSellPrice, 0).first,
            ScriptLocalization::Skill::AddTowerSellPrice_Description_All());
}

TEST(SkillEffectsTest, AppearBrieflyOnEachTarget) {
  TestGame game;
  game.Boot();
  SimulatedPlayer(game).Play(1.5);
  game.RunSeconds(4);  // upgraded towers sparkle, too
  auto effects = [] { return Scenes::FindAll<ParticleSelfCleanup>().size(); };
  EXPECT_EQ(effects(), 0);
  DataTable::SuddenQuestSkill row;
  row.Type = SkillType::AddTowerSellPrice;
  CreateSkillEffects(SuddenQuestSkill(row));
  // No TypeParam is set, so each menu tower and each ingredient tower gets one effect.
  EXPECT_EQ(effects(), Tower::GetAll<MenuTower>().size() + Tower::GetAll<IngredientTower>().size());
  game.RunSeconds(5);
  EXPECT_EQ(effects(), 0);

  // 20000 and 20001 share a category and 20100 has another, which gives the counts 3, 1, 2 and 0
  // below.
  for (int menu : {20000, 20001, 20100})
    SceneObject::Create("Menu").Add<Menu>().ProductData = &DataContainer::Instance()->ProductDict.at(menu);
  std::tuple<SkillType, int, size_t> cases[] = {{SkillType::AddMenuSellPrice, 0, 3},
                                                {SkillType::MultiplyMenuSellPrice, 20001, 1},
                                                {SkillType::AddMenuCategorySellPrice, 20000, 2},
                                                {SkillType::DutchRefill, TowerId::Drip, 0}};
  for (auto [type, target, count] : cases) {
    // No time passes between the cases, so earlier effects are still in the scene and the
    // difference is what counts.
    size_t before = effects();
    row.Type = type;
    row.TypeParam = target;
    CreateSkillEffects(SuddenQuestSkill(row));
    EXPECT_EQ(effects() - before, count) << EnumName(type);
  }

  auto& camera = CameraManager::Instance()->GetCamera(CameraType::Skill)->Object();
  EXPECT_FALSE(camera.IsActive()) << "only a manager's skill takes the camera";
  DataTable::ManagerActiveSkill active;
  active.Type = SkillType::AddMenuCategorySellPrice;
  active.TypeParam = 20100;
  CreateSkillEffects(ManagerActiveSkill(active, 1));
  EXPECT_TRUE(camera.IsActive());
  // The camera goes to the first menu of the category and is switched off again once the effects
  // are over.
  EXPECT_EQ(camera.Position(), CameraManager::GetFocusPosition(Menu::GetAllMenus(20100)[0]->Object().Position()));
  game.RunSeconds(5);
  EXPECT_FALSE(camera.IsActive());
}

}  // namespace
