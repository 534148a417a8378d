#pragma once

#include "game/ui/item_cell_context.h"

// A present won by the dice. It waits beside the cup until the drink is made, so it flies there.
class SeasonalStorageItemCellContext : public ItemCellContext {
 public:
  using ItemCellContext::ItemCellContext;
  void PlayCollectEffect() override;

  static void ShowThrow(const std::vector<::Item>& items);  // in the window of received items
};
