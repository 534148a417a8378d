#pragma once

#include "game/cafe/towers/tower_space.h"
#include "game/data/data_container.h"

// The first one of the loaded cafe on which that tower could stand.
inline TowerSpace& FreeSeatFor(int towerIndex) {
  for (auto seat : Scenes::FindAll<TowerSpace>())
    if (seat->SeatType == DataContainer::Instance()->GetTowerData(towerIndex)->Type && !seat->IsBuilt()) return *seat;
  throw std::runtime_error(fmt::format("no seat is free for the tower {}", towerIndex));
}
