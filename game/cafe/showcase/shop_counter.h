#pragma once

#include "game/cafe/focusable_object.h"

// A counter with a window of its own. In focus, the camera stands still in front of it.
class ShopCounter : public FocusableObject {
 public:
  float FocusCameraDistance;
  vec3 FocusCameraHeightPivot;

  vec3 FocusCameraPosition() const;
  void OnClickObject() override;  // only at home, and while the camera rests
  bool IsCameraTarget() const override { return false; }

 protected:
  ShopCounter(float distance, vec3 pivot) : FocusCameraDistance(distance), FocusCameraHeightPivot(pivot) {}
  void TakeCamera() override;
};
