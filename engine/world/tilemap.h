#pragma once

namespace engine {

struct MapTile {
  ivec2 Cell{0};
  Picture Sprite;
  int Value = 0;
};

// Tiles with sides of one metre, in the object's x-y plane.
struct Tilemap : Visual {
  std::vector<MapTile> Tiles;
  MapTile* At(ivec2 cell);
  ivec2 CellAt(vec3 point) const;
  vec3 CenterOf(ivec2 cell) const;
  void Paint(Painter& painter) override;
  Rect Bounds() const override;
};

}  // namespace engine
