#pragma once

#include "game/logic/feature_logic.h"

// What towers, mice and the interior wear.
class SkinLogic : public FeatureLogic {
 public:
  bool HasSkin(int skinIndex) { return false; }
  void InitializeSkins() {}
  void ObtainBranch0Skin() {}  // the first wallpaper and floor
  bool IsSkinEditMode() { return false; }
};
