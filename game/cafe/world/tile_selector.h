#pragma once

#include "game/cafe/world/camera_input_control.h"

struct TilePlace {
  Ref<Tilemap> Map;
  ivec2 Cell{0};
  bool operator==(const TilePlace&) const = default;
};

// Detects taps on tiles: the finger must touch and leave the map on the same one.
class TileSelector {
 public:
  Event<TilePlace> OnTileSelected;
  Event<> OnEmptyMapTapped;  // not after a drag

  // If several maps have a tile at a place, the first one wins. The threshold is a share of the screen's width.
  TileSelector(Camera& camera, std::vector<Ref<Tilemap>> tilemaps, float dragThresholdRatio);

  void EnterInput(const Touches& touches);
  void ExitInput(const Touches& touches);
  std::optional<TilePlace> TryRaycastOntoTilemap(vec2 screenPoint) const;

 private:
  void CheckClickedIn(vec2 screenPoint);
  void CheckClickedOut(vec2 screenPoint);

  Ref<Camera> _camera;
  std::vector<Ref<Tilemap>> _tilemaps;
  float _dragThresholdRatio;
  vec2 _touchStartPoint{0};
  std::optional<TilePlace> _clickedInTile;
};
