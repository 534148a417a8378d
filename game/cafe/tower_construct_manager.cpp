#include "game/cafe/tower_construct_manager.h"

#include "game/cafe/towers/tower_space.h"
#include "game/data/data_container.h"

void TowerConstructManager::BeginConstruction(const DataTable::BuildOrder& build) {
  Status = ConstructStatus::Construct;
  CurrentBuildOrder = &build;
  TowerSpace::SetConstructCircleStatus(true, DataContainer::Instance()->GetTowerData(build.TowerIndex)->Type);
}
void TowerConstructManager::BeginMove(int seat) {
  Status = ConstructStatus::Move;
  MovedSeat = seat;
  TowerSpace::SetConstructCircleStatus(true, TowerSpace::GetTowerSeat(seat)->SeatType);
}
void TowerConstructManager::End() {
  Status = ConstructStatus::None;
  TowerSpace::SetConstructCircleStatus(false, TowerType::All);
}
