#pragma once

#include "game/ui/item_cell_context.h"
#include "game/ui/window_context.h"

struct ManagerPick;

// A piece of interior that was drawn.
class RandomPickResultCellContext : public ItemCellContext {
 public:
  Property<bool> IsNew;
  Event<> TokenGetTrigger;  // the player had it already

  RandomPickResultCellContext(int skinIndex, bool isNew);
  void Initialize() override;
};

// Everything that one draw has brought. Duplicates that became tokens are shown as the item that was drawn.
class RandomPickResultWindowContext : public WindowContext {
 public:
  Collection<ItemCellContext> Items;

  void SetManagerGachaResult(const std::vector<ManagerPick>& picks);
  void SetInteriorGachaResult(const std::vector<Item>& rewards);  // the id of each is the skin that was drawn
  void OnClickConfirm();
  void OnBack() override { OnClickConfirm(); }
  void Dispose() override;
};
