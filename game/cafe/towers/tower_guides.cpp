#include "game/cafe/tower_construct_manager.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/data/data_container.h"
#include "game/progression/story/story_event.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"

// What stories do with the towers.

namespace {

void BuildBar() {
  auto order = DataContainer::Instance()->GetBuildOrder(TowerId::Drip, 0);
  if (order && !Tower::GetAnyTower(TowerId::Drip)) TowerConstructManager::Instance()->BeginConstruction(*order);
}

void PayForShotMachine() {
  auto order = DataContainer::Instance()->GetBuildOrder(TowerId::ShotMachine, 0);
  if (!order) return;
  auto cost = order->BuildCost();
  if (Saved::CurrentCafe()->Coin < cost) Saved::CurrentCafe()->AddCoin(cost);
}

template <int TowerIndex>
void GiveCrew() {
  constexpr int crew = 6;
  if (auto towers = IngredientTower::GetIngredientTowersByIngredientIndex(TowerIndex); !towers.empty())
    for (int i = 0; i < crew; i++) towers[0]->GiveWorker();
}

}  // namespace

ANNOUNCE(StoryEvent{"DripBuild", BuildBar});
ANNOUNCE(StoryEvent{"ShotMachineCoinSupport", PayForShotMachine});
ANNOUNCE(StoryEvent{"AddWaterWorker", GiveCrew<TowerId::Water>});
ANNOUNCE(StoryEvent{"AddMilkWorker", GiveCrew<TowerId::Milk>});
