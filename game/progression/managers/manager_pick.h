#pragma once

#include "game/data/items/item.h"
#include "game/save/models/manager_model.h"

// A manager that was drawn or given, and its reward.
struct ManagerPick {
  Item Reward;                         // the manager, cards of it, or tokens
  std::optional<ManagerModel> Before;  // empty if the manager is new

  int Index() const { return Reward.Id; }
};
