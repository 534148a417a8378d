#pragma once

#include "game/ui/red_dot_rule.h"

struct ShopRedDotRule : RedDotRule {
  RedDotCauses DependsOn() override;
};
// A product was not looked at yet.
struct ShopCellRedDotSO : ShopRedDotRule {
  bool GetStatus(std::optional<int> shopIndex) override;
};
// Something is to be had for nothing. What is only new calls nobody.
struct ShopRedDotSO : ShopRedDotRule {
  bool GetStatus(std::optional<int>) override;
};
