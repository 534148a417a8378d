/*
 * Turns a price into a text and a flag for whether the player can pay it, computed again on each
 * asset change.
 */
#include "game/ui/cost_context.h"

#include "texts/UI.h"

FIELDS(CostContext, Text, HasEnough)

CostContext::CostContext(WindowName window, bool hasEnoughColor) : _window(window), _hasEnoughColor(hasEnoughColor) {}

void CostContext::SetCost(const Item& cost) {
  _cost = cost;
  RefreshAsset();
}

void CostContext::RefreshAsset() {
  // A refresh may come before SetCost, when there is no price yet.
  if (!_cost) return;
  // Amount 0 alone is not enough to read as free; the Id must be 0 too.
  bool isFree = _cost->Amount == 0 && _cost->Id == 0;
  Text.Set(isFree ? ScriptLocalization::UI::Free_Coin() : _cost->ToWithIconString(_hasEnoughColor));
  HasEnough.Set(Item::HasEnough(*_cost));
}

void CostContext::OnAssetChanged(ChangeEventType, const std::any&) { RefreshAsset(); }
