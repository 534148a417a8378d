#pragma once

#include "game/cafe/towers/tower_space.h"
#include "game/data/data_container.h"

// The first free seat for this tower on the open floor of the current cafe, or null.
inline TowerSpace* FindFreeSeatFor(int towerIndex) {
  for (auto seat : Scenes::FindAll<TowerSpace>())
    if (seat->SeatType == DataContainer::Instance()->GetTowerData(towerIndex)->Type && !seat->IsBuilt()) return seat;
  return nullptr;
}

inline TowerSpace& FreeSeatFor(int towerIndex) {
  if (auto seat = FindFreeSeatFor(towerIndex)) return *seat;
  throw std::runtime_error(fmt::format("no seat is free for the tower {}", towerIndex));
}
