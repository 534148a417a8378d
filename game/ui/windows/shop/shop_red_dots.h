#pragma once

#include "game/ui/red_dot_rule.h"

struct ShopRedDotRule : RedDotRule {
  RedDotCauses DependsOn() override;
};
// The player has not looked at this product yet.
struct ShopCellRedDotSO : ShopRedDotRule {
  bool GetStatus(std::optional<int> shopIndex) override;
};
// Something in the shop is free. New products alone do not light this dot.
struct ShopRedDotSO : ShopRedDotRule {
  bool GetStatus(std::optional<int>) override;
};
