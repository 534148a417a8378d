/*
 * Checks how the skill manager combines skills, drops them when their time is over, and derives
 * others from what the player owns or from an active buff. Add builds a quest skill from a table
 * row and hands it to the shared manager; the tests then ask for an overall value, or whether a
 * caster has a skill.
 */
#include "game/progression/skill_manager.h"

#include "game/logic/buff_logic.h"
#include "tests/rule_test.h"

namespace {

struct SkillManagerTest : RuleTest {
  // The manager is one shared instance, and GoogleTest builds a new fixture for each test, so this
  // runs ahead of each test body.
  SkillManagerTest() { Skills()->Initialize(); }

  static Ref<SkillManager> Skills() { return SkillManager::Instance(); }
  // A parameter of 0 ties the skill to no single target: in the first test it counts for target 5
  // as well.
  static void Add(SkillType type, int value, int parameter = 0, int duration = -1) {
    DataTable::SuddenQuestSkill row;
    row.Type = type;
    row.TypeParam = parameter;
    row.Value = value;
    row.Duration = duration;
    Skills()->AddSkill(std::make_shared<SuddenQuestSkill>(row));
  }
};

TEST_F(SkillManagerTest, CombinesSkillsByTheirKind) {
  struct Case {
    SkillType Type;
    double Without, With;  // the skills of 10 and 20
  };
  // Sums give 1 + 0.1 + 0.2 = 1.3, products 1.1 * 1.2 = 1.32, and reductions 1 - 0.3 = 0.7. Kinds
  // that start at 0 return the bare sum, 0.3 or 30, and two kinds stay at 0.
  for (auto [type, without, with] : std::vector<Case>{
           {SkillType::None, 0, 0},
           {SkillType::AddTowerSellPrice, 1, 1.3},
           {SkillType::MultiplyTowerSellPrice, 1, 1.32},
           {SkillType::AddMenuSellPrice, 1, 1.3},
           {SkillType::MultiplyMenuSellPrice, 1, 1.32},
           {SkillType::AddMenuCategorySellPrice, 1, 1.3},
           {SkillType::MultiplyMenuCategorySellPrice, 1, 1.32},
           {SkillType::IncreaseMenuTowerSpeed, 1, 1.3},
           {SkillType::AddWorkerEfficiency, 1, 1.3},
           {SkillType::ReduceManagerSkillCoolTime, 1, 0.7},
           {SkillType::DutchRefill, 0, 0.3},
           {SkillType::AddDutchTowerEfficiency, 1, 1.3},
           {SkillType::AddDutchTowerCapacity, 0, 30},
           {SkillType::AddTipBoxReward, 1, 1.3},
           {SkillType::AddCheeseBoxReward, 1, 1.3},
           {SkillType::AddSpeedBoostBoxReward, 1, 1.3},
           {SkillType::ReduceMasteryUpgradeTime, 1, 0.7},
           {SkillType::ReduceCoinTicketPrice, 1, 0.7},
           {SkillType::ReduceMouseCoinTicketPrice, 1, 0.7},
           {SkillType::ChestReward, 0, 0},
           {SkillType::AddRestTowerIncome, 1, 1.3},
       }) {
    SCOPED_TRACE(EnumName(type));
    EXPECT_EQ(Skills()->GetOverallSkillValue(type, 5), without);
    Add(type, 10);
    Add(type, 20, 5);
    Add(type, 40, 6);  // for another target
    EXPECT_DOUBLE_EQ(Skills()->GetOverallSkillValue(type, 5), with);
  }
}

TEST_F(SkillManagerTest, EndsASkillWhenItsTimeIsOver) {
  int removed = 0;
  Listener listener;
  // Adding up the values shows that the event came and that it came once; a second call would make
  // 20.
  listener.Listen(Skills()->OnSkillRemoved, [&](const Skill& skill) { removed += skill.Value; });
  Add(SkillType::AddTipBoxReward, 10, 0, 3);
  Step(50);  // 2.5 seconds
  EXPECT_TRUE(Skills()->HasSkill(SkillCasterType::SuddenQuest));
  // A step is 0.05 seconds, so this reaches 3.75 seconds, past the duration of 3.
  Step(25);
  EXPECT_FALSE(Skills()->HasSkill(SkillCasterType::SuddenQuest));
  EXPECT_EQ(removed, 10);
}

TEST_F(SkillManagerTest, FollowsWhatThePlayerOwns) {
  auto& data = *DataContainer::Instance();
  auto& beans = data.CoffeeBeanCollectionSkillDict.begin()->second;
  for (int bean : beans.ElementIndexes) {
    // Asked before each card is added, so the collection skill must still be missing when just one
    // card is lacking.
    EXPECT_FALSE(Skills()->HasSkill(SkillCasterType::CoffeeBeanCollection));
    Saved::BeanCards()->AddBeanCard(bean, 1);
    EXPECT_TRUE(Skills()->GetSkill(SkillCasterType::CoffeeBean, data.CoffeeBeanDict.at(bean).SkillIndexes.at(0)));
  }
  EXPECT_TRUE(Skills()->GetSkill(SkillCasterType::CoffeeBeanCollection, beans.Index));
  Saved::BeanCards()->ClearBeanCards();
  EXPECT_FALSE(Skills()->HasSkill(SkillCasterType::CoffeeBean));
  EXPECT_FALSE(Skills()->HasSkill(SkillCasterType::CoffeeBeanCollection));

  for (int manager : data.ManagerCollectionSkillDict.begin()->second.ElementIndexes) {
    EXPECT_FALSE(Skills()->HasSkill(SkillCasterType::ManagerCollection));
    Saved::Managers()->AddManager(manager, 1);
    EXPECT_TRUE(
        Skills()->GetSkill(SkillCasterType::ManagerPassive, data.ManagerDict.at(manager).FixedPassiveSkillIndex));
  }
  EXPECT_TRUE(Skills()->HasSkill(SkillCasterType::ManagerCollection));

  for (int skin : data.InteriorCollectionSkillDict.begin()->second.ElementIndexes) {
    EXPECT_FALSE(Skills()->HasSkill(SkillCasterType::InteriorCollection));
    Saved::Resources()->AddSkin(skin, 1);
  }
  EXPECT_TRUE(Skills()->HasSkill(SkillCasterType::InteriorCollection));
}

TEST_F(SkillManagerTest, BoostsWhileTheBuffLasts) {
  double percent = DataContainer::Instance()->BoostSkillDict.begin()->second.Value;
  GameLogic::Buff().ActivateBuff(BuffType::Boost, 60);
  Skills()->RefreshBoostSkill();
  // The second refresh must not stack another boost: the value would grow and the list would hold
  // two entries.
  Skills()->RefreshBoostSkill();
  EXPECT_EQ(Skills()->GetOverallSkillValue(SkillType::MultiplyTowerSellPrice), 1 + percent / 100);
  EXPECT_EQ(Skills()->GetFlattenSkillDescriptionsList(SkillCasterType::Boost).size(), 1);
  SetTime(12, 1, 0);
  Skills()->RefreshBoostSkill();
  EXPECT_FALSE(Skills()->HasSkill(SkillCasterType::Boost));
  EXPECT_FALSE(GameLogic::Buff().IsBuffActivated(BuffType::Boost));
}

}  // namespace
