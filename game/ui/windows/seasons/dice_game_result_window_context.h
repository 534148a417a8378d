#pragma once

#include "game/ui/item_cell_context.h"
#include "game/ui/window_context.h"

// Shows the drink that three ingredients have made, and the presents that were collected on the way.
class DiceGameResultWindowContext : public WindowContext {
 public:
  Property<std::string> Title;
  Property<bool> IsNewMenu, HasStoredRewards;
  Property<Picture> MenuSprite;
  Collection<ItemCellContext> Ingredients, StoredRewardItems;

  void SetWindowData(int seasonIndex, const std::vector<int>& storedDiceIndexes, int recipeIndex, bool isNew);
  void PressConfirmButton();
  void Dispose() override;

 private:
  void OnShown() override;
};
