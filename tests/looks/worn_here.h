#pragma once

#include "game/data/data_container.h"

// Whether the cafe can ever have the skin's object: some machines stand only in some cafes.
inline bool IsWornIn(int cafe, const DataTable::Skin& skin) {
  if (skin.Category != DataTable::SkinCategory::Tower) return true;
  return std::ranges::any_of(DataContainer::Instance()->BuildOrderDict, [&](auto& entry) {
    return entry.second.CafeId() == cafe &&
           DataContainer::Instance()->GetTowerData(entry.second.TowerIndex)->SkinType == skin.Type;
  });
}
