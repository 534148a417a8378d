/*
 * Decides by chance when a mouse dozes off, and pays the player for waking it.
 */
#include "game/logic/floor/in_game_event_logic.h"

#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"

bool InGameEventLogic::CanTriggerWorkerMouseLazyEvent(int awakeWorkers) {
  auto& config = DataContainer::Instance()->WorkerInteractionConfig;
  // The probability is in percent: 5 becomes 0.05.
  return awakeWorkers >= config.WorkerCountForLazyEvent && Random::Real() <= config.LazyEventProbability * 0.01;
}

Item InGameEventLogic::OnLazyWorkerWakeUp() {
  // The reward is worth a number of seconds of the current cafe's cheese: 2 per second and a
  // multiplier of 30 give 60.
  auto reward = GameLogic::Cafe().YieldPerSecond(ItemType::MouseCoin) *
                DataContainer::Instance()->WorkerInteractionConfig.WakeUpLazyWorkerRewardMultiplierSec;
  Saved::CurrentCafe()->AddMouseCoin(reward, false);
  Tell(Deed::WakeWorker);
  return Item(ItemType::MouseCoin, reward);
}
