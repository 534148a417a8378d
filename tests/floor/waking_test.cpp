#include <gtest/gtest.h>

#include "game/data/data_container.h"
#include "game/progression/quests/quest_manager.h"
#include "game/save/models/quest_data_model.h"
#include "tests/late_game.h"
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
