#pragma once

#include "game/data/items/item.h"
#include "game/save/models/manager_model.h"

// A manager that was drawn or given, and what came of it.
struct ManagerPick {
  Item Reward;                         // the manager, cards of it, or tokens
  std::optional<ManagerModel> Before;  // none for a new one

  int Index() const { return Reward.Id; }
};
