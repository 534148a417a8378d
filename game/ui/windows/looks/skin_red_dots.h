#pragma once

#include "game/ui/red_dot_rule.h"

class SkinPreview;

// What can be dressed in this cafe, and has a skin that was not looked at yet: the first such thing, or none.
SkinPreview* FirstWithNewSkin();

// A skin was not looked at yet: this one, one of a type, or any that can be put on in the skin window of this cafe.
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
