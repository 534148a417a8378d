/*
 * Turns the sale condition of a product into one sentence for the player, built from the name of
 * the thing that is needed.
 */
#include "game/ui/windows/looks/sale_text.h"

#include "game/data/names.h"
#include "game/logic/sale_condition.h"
#include "game/ui/opening_text.h"
#include "texts/Item.h"
#include "texts/Skin.h"

std::string WhatSaleWaitsFor(int product) {
  auto once = [](const std::string& owned) { return WithValue(ScriptLocalization::Skin_Sale::Once(), owned); };
  auto condition = SaleCondition::Of(product);
  // An empty text tells callers that nothing is missing, so they can show the product instead.
  if (condition.IsMet()) return "";
  switch (condition.Type) {
    case SaleCondition::Nothing:
      return "";
    case SaleCondition::Fame:
      // A condition of 500 in some cafe gives "500", the word for fame and the cafe's name in
      // brackets.
      return once(
          fmt::format("{} {} ({})", condition.Index, ScriptLocalization::Item::Fame(), CafeNameOf(condition.Cafe)));
    case SaleCondition::Feature:
      return once(OpeningOf(static_cast<ContentType>(condition.Index)));
    case SaleCondition::Renovation:
      return ScriptLocalization::Skin_Sale::AfterRenovation();
    case SaleCondition::Tower:
      return once(fmt::format("{} ({})", TowerNameOf(condition.Index), CafeNameOf(condition.Cafe)));
    case SaleCondition::Skin:
      return once(SkinNameOf(condition.Index));
  }
  // Reached only if the type is none of the cases above.
  return "";
}
