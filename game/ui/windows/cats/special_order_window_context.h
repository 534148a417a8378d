#pragma once

#include "game/ui/windows/cats/special_order_quest_cell_context.h"
#include "game/ui/windows/floor/focus_popup_context.h"

// Below the pickup case in focus: the special orders of this cafe.
class SpecialOrderWindowContext : public FocusPopupContext {
 public:
  Collection<SpecialOrderQuestCellContext> Quests;
  Property<std::string> ButtonText, CoinReward;

  void Refresh();
  void MoveToCatBook();
  void Dispose() override;
};
