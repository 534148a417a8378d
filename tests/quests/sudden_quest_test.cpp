/*
 * Tests the sudden quest, an order for a menu that pays with a skill or a chest when the required
 * amount is served. The fixture crosses the fame limit by a single point to get the first quest,
 * and then replaces its random order with a fixed one, so that each test knows menu, amount and
 * reward. From there the tests complete, swap, follow or outwait the order, through the home
 * screen or directly in the save. The rules test draws random orders without a screen.
 */
#include <gtest/gtest.h>

#include "game/app/scenes/scene_control.h"
#include "game/cafe/managers/chest_reward.h"
#include "game/cafe/towers/tower.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/skill_manager.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "tests/balance.h"
#include "tests/fame_for.h"
#include "tests/late_game.h"
#include "tests/rule_test.h"
#include "tests/simulated_player.h"
#include "tests/wealth.h"

using namespace std::chrono_literals;

namespace {

struct SuddenQuestRules : RuleTest {};

auto& Rules() { return Tables()->SuddenQuestConfig; }

struct SuddenQuestTest : testing::Test {
  static inline const int Unlocked = FameFor(ContentType::SuddenQuest);
  LateGame Game;

  static SuddenQuestModel& Quest() { return *Saved::Quests()->SuddenQuestModels.at(0); }
  static bool HasQuest() { return QuestManager::Instance()->HasSuddenQuest(); }

  // Overwrites the order of an existing quest, so the tests call it only once there is one. The
  // short run afterwards lets the game take up the change.
  void Order(int menu, int amount, int reward = 1) {
    Saved::Quests()->ChangeSuddenQuest(menu, amount, 20, reward);
    Game.RunSeconds(0.1);
  }
  void Unlock() {
    Game.Begin({.Fame = Unlocked - 1});
    ASSERT_FALSE(HasQuest());
    Saved::CurrentCafe()->AddFame(1);
    Game.ReachHome();
    ASSERT_TRUE(HasQuest()) << "the first one comes at once";
  }
  void PressInTooltip(const std::string& button) {
    Game.Press("Home/SuddenQuestButtons/Card");
    Game.Shot("sudden_quest");
    Game.Press("Home/SuddenQuestButtons/" + button);
    Game.RunSeconds(0.5);
  }
};

TEST_F(SuddenQuestTest, MiceCompleteTheOrderAndItsSkillIsGranted) {
  Unlock();
  Order(RecipeId::Americano, 2);
  Game.Shot("sudden_quest_knocks");
  Game.Expect("Home/SuddenQuestButtons/Progress", "0/2");
  SimulatedPlayer player(Game, {"OrderHabit"});
  player.PlayUntil([] { return UINavigation::IsCurrent(WindowName::MakeOrder); });
  player.PlayUntil([] { return Quest().IsCompleted; });
  EXPECT_TRUE(SkillManager::Instance()->HasSkill(SkillCasterType::SuddenQuest));
  // The finished order also has to be counted, exactly once, for the onboarding mission with this
  // index.
  EXPECT_EQ(Saved::Quests()->GetOnboardingQuestMissionValue(2003), 1);
  Game.RunSeconds(3);
  EXPECT_FALSE(Game.IsShown("Home/SuddenQuests"));
}

TEST_F(SuddenQuestTest, TheFirstOrderLeadsToAMenuPlanThatIsAlreadyOpen) {
  Unlock();
  Tower::GetAnyTower(TowerId::ShotMachine)->Focus(true);
  Game.RunSeconds(1);
  EXPECT_TRUE(Game.IsShown("FocusMode/MakeOrder/Button"));
}

TEST_F(SuddenQuestTest, TheNextOrderComesAfterAPauseThatIncludesTimeAway) {
  Unlock();
  Game.ComeBack();  // time away counts for the cafe in which the game was started
  Order(RecipeId::Latte, 999);
  // Moving the clock by the whole duration lets the order expire unfinished. Half a minute of play
  // must not bring a new one, as the pause is measured in minutes; being away for the pause plus
  // one minute must.
  Clock::Set(Clock::UtcNow() + std::chrono::minutes(Rules().SuddenQuestDuration), TimeSpan(0));
  Game.RunUntil([] { return !HasQuest(); }, 2);
  Game.RunSeconds(30, 0.5);
  EXPECT_FALSE(HasQuest());
  Game.ComeBack(1min + std::chrono::minutes(Rules().CoolTime_3));
  ASSERT_TRUE(HasQuest());

  // The time away has already brought one quest. Entering another cafe must not count the same
  // hours again and bring the next one at once.
  Saved::Quests()->RemoveSuddenQuest(Quest());
  SceneControl::ChangeToCafeScene(0);
  Game.ReachHome();
  EXPECT_FALSE(HasQuest()) << "time away counts once";
}

TEST_F(SuddenQuestTest, TheBackKeyClosesItsDetailsBeforeTheCafe) {
  Unlock();
  Game.Press("Home/SuddenQuestButtons/Card");
  Game.PressBack();
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Home");
  EXPECT_FALSE(Game.IsShown("Home/SuddenQuestButtons/Swap"));
  Game.PressBack();
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Confirm");
}

TEST_F(SuddenQuestTest, ASwapIsPaidOnlyWhenItChangesSomething) {
  Unlock();
  // The cash is added before the balance is noted, so the swap can be paid and the comparison
  // below shows its cost alone.
  Item::AddItem(Item(ItemType::Cash, 100));
  int cash = Cash();
  Order(RecipeId::Latte, 999);
  PressInTooltip("Swap");
  Game.Press("Confirm/Buttons/Confirm");
  Game.RunSeconds(0.5);
  // The order asked for 999, more than the largest amount a swap may draw, so a value within the
  // limit proves that the order was replaced.
  EXPECT_LE(Quest().TargetMenuCount, Rules().MenuPlatinumMaxCount);
  EXPECT_EQ(Cash(), cash - Rules().MenuRefreshCashCost);

  PressInTooltip("Swap");
  // The order is completed between the question and the answer. Confirming must then neither
  // replace it nor take the cost, so the balance still shows one paid swap.
  Quest().AddReadyMenuCount(Quest().TargetMenuCount);  // while the question is open
  Game.Press("Confirm/Buttons/Confirm");
  EXPECT_TRUE(Quest().IsCompleted);
  EXPECT_EQ(Cash(), cash - Rules().MenuRefreshCashCost);
}

TEST_F(SuddenQuestTest, TheShortcutLeadsToTheTowerOrNamesWhatIsMissing) {
  constexpr int spongeCake = 20200;
  Unlock();
  Order(spongeCake, 999);
  PressInTooltip("Shortcut");
  Game.Expect("SystemMessage/Label", "First you need: Cake oven");

  // This menu can be made in the cafe with index 1, so the shortcut pressed in the cafe with index
  // 0 has to travel there before it opens the order window.
  Order(RecipeId::PlainDonut, 999);
  SceneControl::ChangeToCafeScene(0);
  Game.ReachHome();
  PressInTooltip("Shortcut");
  Game.RunUntil([] { return UINavigation::IsCurrent(WindowName::MakeOrder); });
  EXPECT_EQ(SceneControl::CurrentCafeIndex(), 1);
}

TEST_F(SuddenQuestTest, AnOrderFinishedInAnotherCafeOrOnTheWayCountsForTheQuestThatAskedForOne) {
  constexpr int finishAnOrder = 1024;
  Unlock();
  // In the first round the order is finished right after the change of scene was requested, before
  // the home screen is reached; in the second only after arrival. Both must still count when the
  // player returns.
  for (bool isOnTheWay : {true, false}) {
    QuestManager::Instance()->StartMainQuest(finishAnOrder);
    // The first round uses up its quest, so the second may need a new one before an order can be
    // set.
    if (!HasQuest()) QuestManager::Instance()->ForceAddSuddenQuest();
    Order(RecipeId::Latte, 1);
    SceneControl::ChangeToCafeScene(0);
    if (!isOnTheWay) Game.ReachHome();
    Saved::Quests()->AddSuddenQuestMenuCount(RecipeId::Latte, 1);
    Game.ReachHome();
    SceneControl::ChangeToCafeScene(1);
    Game.ReachHome();
    EXPECT_TRUE(QuestManager::Instance()->IsMainQuestCompleted()) << isOnTheWay;
  }
}

TEST_F(SuddenQuestTest, TheRewardCanBeAChestInsteadOfASkill) {
  Unlock();
  // The first test gets a skill for the default reward 1. This index must lead to a chest instead,
  // both in the scene and in the save, and grant no skill.
  constexpr int smallTreasure = 11;
  Order(RecipeId::Latte, 1, smallTreasure);
  Game.Press("Home/SuddenQuestButtons/Card");
  Game.Shot("sudden_quest_treasure");
  Saved::Quests()->AddSuddenQuestMenuCount(RecipeId::Latte, 1);
  EXPECT_FALSE(SkillManager::Instance()->HasSkill(SkillCasterType::SuddenQuest));
  EXPECT_TRUE(Scenes::FindFirst<ChestReward>());
  EXPECT_EQ(Saved::CurrentCafe()->ChestRewards.size(), 1);
}

TEST_F(SuddenQuestRules, ARandomOrderMatchesItsDifficulty) {
  EnterSecondCafe();
  std::set<int> amounts, skills;
  // With 200 draws it is all but certain that both ends of the range and each reward turn up. The
  // sets are sorted, so their first and last amounts are the least and the greatest that were
  // drawn.
  for (int i = 0; i < 200; i++) {
    auto draw = QuestManager::Instance()->GetRandomSuddenQuest(2).value();
    amounts.insert(draw.Amount);
    skills.insert(draw.SkillIndex);
    EXPECT_EQ(DataContainer::Instance()->SuddenQuestSkillDict.at(draw.SkillIndex).Rarity, 2);
  }
  EXPECT_EQ(*amounts.begin(), Rules().MenuBronzeMaxCount);
  EXPECT_EQ(*amounts.rbegin(), Rules().MenuSilverMaxCount);
  EXPECT_EQ(skills.size(), 3) << "a bonus for all machines, one for coffee, and a treasure";
  // A difficulty without a matching skill gives an empty result instead of an order without a
  // reward.
  EXPECT_FALSE(QuestManager::Instance()->GetRandomSuddenQuest(5)) << "it has no skill";
}

}  // namespace
