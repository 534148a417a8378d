#pragma once

#include "game/ui/red_dot_rule.h"

class SkinPreview;

// The first thing in this cafe that has a skin which the player has not looked at yet, or none.
SkinPreview* FirstWithNewSkin();

// The player has not looked at a skin yet: this one, one of a type, or any that the skin window of this cafe offers.
struct SkinRedDotRule : RedDotRule {
  RedDotCauses DependsOn() override;
};
struct SkinCellRedDotSO : SkinRedDotRule {
  bool GetStatus(std::optional<int> skinIndex) override;
};
struct SkinTypeRedDotSO : SkinRedDotRule {
  bool GetStatus(std::optional<int> skinType) override;
};
struct SkinRedDotSO : SkinRedDotRule {
  bool GetStatus(std::optional<int>) override;
};
