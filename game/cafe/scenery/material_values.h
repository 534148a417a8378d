#pragma once

// The visual's own material, which holds the values of effects. Painting reads them in every frame.
inline Material& OwnMaterialOf(Visual& visual) {
  if (visual.Materials.empty()) visual.Materials.emplace_back();
  return visual.Materials[0];
}
