/*
 * Stores tiles in a plain list and finds, measures and paints them by cell. A cell is named by its
 * lower corner in the object's own metres, and painting multiplies that by UnitsPerMetre.
 */
#include "engine/view/painter.h"

namespace engine {

FIELDS(MapTile, Cell, Sprite, Value)
FIELDS(Tilemap, Tiles)

MapTile* Tilemap::At(ivec2 cell) {
  // The pointer leads into Tiles, so adding or removing tiles can invalidate it.
  auto tile = std::ranges::find(Tiles, cell, &MapTile::Cell);
  return tile == Tiles.end() ? nullptr : &*tile;
}

// Rounding down matters below 0: -0.2 lies in cell -1, not in cell 0.
ivec2 Tilemap::CellAt(vec3 point) const { return ivec2(glm::floor(vec2(Object().ToLocal(point)))); }
vec3 Tilemap::CenterOf(ivec2 cell) const { return Object().ToWorld(vec3(vec2(cell) + 0.5f, 0)); }

Rect Tilemap::Bounds() const {
  if (Tiles.empty()) return {};
  vec2 low(Tiles.front().Cell), high = low;
  for (auto& tile : Tiles) {
    low = glm::min(low, vec2(tile.Cell));
    high = glm::max(high, vec2(tile.Cell));
  }
  low *= Painter::UnitsPerMetre;
  // The 1 takes in the far side of the last cell: cells 0 to 2 are 3 metres wide.
  high = (high + 1.f) * Painter::UnitsPerMetre;
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void Tilemap::Paint(Painter& painter) {
  for (auto& tile : Tiles) {
    auto corner = vec2(tile.Cell) * Painter::UnitsPerMetre;
    if (tile.Sprite)
      painter.Show(tile.Sprite, {corner.x, corner.y, Painter::UnitsPerMetre, Painter::UnitsPerMetre}, {.Tint = Tint()});
  }
}

}  // namespace engine
