#pragma once

// The material in which the values of effects are set. Painting reads them in every frame.
inline Material& OwnMaterialOf(Visual& visual) {
  if (visual.Materials.empty()) visual.Materials.emplace_back();
  return visual.Materials[0];
}
