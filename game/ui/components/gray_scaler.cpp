/*
 * Hands one flag as a shader value to the visuals found below its object, each time Changed runs.
 */
#include "game/ui/components/gray_scaler.h"

FIELDS(GrayScaler, IsGray)

void GrayScaler::Changed() {
  for (auto visual : Object().GetAll<Visual>(true)) {
    // The value is stored on the first material, so an empty list needs one before it is indexed.
    if (visual->Materials.empty()) visual->Materials.emplace_back();
    visual->Materials[0].Values["_Grayscale"] = vec4(IsGray);
  }
}
