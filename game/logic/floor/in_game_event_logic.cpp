#include "game/logic/floor/in_game_event_logic.h"

#include "game/app/services/sound_manager.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/mice/worker_mouse.h"
#include "game/cafe/terrain_manager.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/collect_effect.h"

bool InGameEventLogic::CanTriggerWorkerMouseLazyEvent(const IngredientTower& tower) {
  auto& config = DataContainer::Instance()->WorkerInteractionConfig;
  auto awake = std::ranges::count_if(tower.WorkingWorkers, [](auto& worker) {
    bool isOnTheWay = worker->State == MouseState::Move && worker->MoveTarget == MoveTarget::WayPoint;
    return worker->State != MouseState::Lazy && !isOnTheWay;
  });
  return awake >= config.WorkerCountForLazyEvent && TerrainManager::Instance()->HasEmptyLazyWayPoint() &&
         Random::Real() <= config.LazyEventProbability * 0.01;
}

void InGameEventLogic::OnLazyWorkerWakeUp(WorkerMouse& worker) {
  auto reward = GameLogic::Cafe().CalculateMouseCoinIncomePerSecond() *
                DataContainer::Instance()->WorkerInteractionConfig.WakeUpLazyWorkerRewardMultiplierSec;
  CollectEffect::ExecuteEffect(Item(ItemType::MouseCoin, reward),
                               CameraManager::Instance()->ScreenPointOf(worker.Object().Position()));
  Saved::CurrentCafe()->AddMouseCoin(reward, false);
  SoundManager::Instance()->Play(SoundChannel::SFX, "FruitDrop");
  Tell(Deed::WakeWorker);
}
