#pragma once

#include "game/cafe/focusable_object.h"

// Walls, floor or a piece of furniture. It takes no taps: the skin window brings it into focus. The camera looks at its
// child "CameraOrbitTarget" if there is one.
class InteriorSpot : public FocusableObject {
 public:
  float FocusCameraDistance = 90;

  void OnClickObject() override {}

 protected:
  OrbitView View() const override;
};
