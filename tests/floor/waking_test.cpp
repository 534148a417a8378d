/*
 * Checks the waking of dozing mice, once through play and once through the rules alone. The first
 * test moves the main quest to its wake-up step and lets a simulated player act until that quest
 * is completed. The second sets the configuration by hand and compares the reward.
 */
#include <gtest/gtest.h>

#include "game/data/data_container.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/floor/in_game_event_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/save/models/quest_data_model.h"
#include "tests/late_game.h"
#include "tests/rule_test.h"
#include "tests/simulated_player.h"

TEST(Waking, TheQuestsGuideLeadsToADozingMouseThatATapWakes) {
  LateGame game;
  game.Begin({.Fame = 1300, .MicePerTower = 4});
  for (auto& [order, quest] : DataContainer::Instance()->MainQuestDict.at(1))
    if (quest.QuestType == MainQuestType::WakeUpWorker) Saved::Quests()->SetMainQuestIndex(quest.QuestIndex, 1);
  QuestManager::Instance()->Initialize();

  SimulatedPlayer player(game, {"WakingHabit"});
  player.PlayUntil([] { return QuestManager::Instance()->IsMainQuestCompleted(); });
}

struct WakingRules : RuleTest {};

TEST_F(WakingRules, AMouseDozesOffWhileEnoughOthersAreAwakeAndPaysWhenItIsWoken) {
  auto& config = DataContainer::Instance()->WorkerInteractionConfig;
  config.WorkerCountForLazyEvent = 3;
  config.LazyEventProbability = 100;
  // With a threshold of 3, two mice are too few and three are enough; a probability of 100 keeps
  // chance out of the second check.
  EXPECT_FALSE(GameLogic::InGameEvent().CanTriggerWorkerMouseLazyEvent(2));
  EXPECT_TRUE(GameLogic::InGameEvent().CanTriggerWorkerMouseLazyEvent(3));

  EnterSecondCafe();
  config.WakeUpLazyWorkerRewardMultiplierSec = 60;
  auto reward = GameLogic::InGameEvent().OnLazyWorkerWakeUp().GetBigNumber();
  EXPECT_TRUE(reward.HasValue());
  EXPECT_EQ(reward, GameLogic::Cafe().YieldPerSecond(ItemType::MouseCoin) * 60);
  // The balance has to equal the reward alone, so it must be empty before the call.
  EXPECT_EQ(Saved::CurrentCafe()->MouseCoin, reward);
}
