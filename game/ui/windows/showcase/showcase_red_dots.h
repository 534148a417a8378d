#pragma once

#include "game/ui/red_dot_rule.h"

// A menu is new: this one, or any that this cafe can make.
struct ShowcaseMenuCellRedDotSO : RedDotRule {
  bool GetStatus(std::optional<int> recipeIndex) override;
  RedDotCauses DependsOn() override;
};
struct ShowcaseRedDotSO : RedDotRule {
  bool GetStatus(std::optional<int>) override;
  RedDotCauses DependsOn() override;
};
