#include "game/cafe/looks/interior_spot.h"

FIELDS(InteriorSpot, FocusCameraDistance)

// Nothing is dimmed: a floor or a wall is judged with all that stands before it.
FocusableObject::OrbitView InteriorSpot::View() const {
  return {.ZoomBounds = vec2(FocusCameraDistance), .IsBlur = false, .Target = Object().Find("CameraOrbitTarget")};
}
