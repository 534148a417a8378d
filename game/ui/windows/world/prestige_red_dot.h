#pragma once

#include "game/ui/red_dot_rule.h"

// A cafe of the world map can be renovated.
struct WorldMapPrestigeCellRedDotSO : RedDotRule {
  bool GetStatus(std::optional<int> cafeIndex) override;
  RedDotCauses DependsOn() override;
};
