#pragma once

#include "game/devtools/habit.h"
#include "game/ui/item_cell_context.h"
#include "game/ui/mission_cell_context.h"

// Touches that the habits of passes, missions and the stamp card share. They return false if there is nothing to claim.
namespace Claims {

inline bool PressReward(const Collection<PairedRewardItemContext>& track) {
  for (auto& pair : track.All())
    if (pair->IsGrantable.Get())
      return Finger::PressIn(*pair, pair->ItemA.Get()->IsGrantable.Get() ? "Free/Button" : "Paid/Button");
  return false;
}

template <class Row>
bool PressMission(const Collection<Row>& missions) {
  for (auto& row : missions.All())
    if (row->ButtonType.Get() == MissionButtonType::Grantable) return Finger::PressIn(*row, "Grant");
  return false;
}

}  // namespace Claims
