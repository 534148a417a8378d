#include "game/cafe/looks/interior_spot.h"

FIELDS(InteriorSpot, FocusCameraDistance)

// Nothing is dimmed: players judge a floor or a wall together with everything in front of it.
FocusableObject::OrbitView InteriorSpot::View() const {
  return {.ZoomBounds = vec2(FocusCameraDistance), .IsBlur = false, .Target = Object().Find("CameraOrbitTarget")};
}
