/*
 * Remembers the tile under a single finger when it comes down and compares it with the tile under
 * the finger when it leaves. The same tile on both ends is a selection. A release where there is
 * no tile counts as a tap on the empty map if the finger has hardly moved.
 */
#include "game/cafe/world/tile_selector.h"

TileSelector::TileSelector(Camera& camera, std::vector<Ref<Tilemap>> tilemaps, float dragThresholdRatio)
    : _camera(camera), _tilemaps(std::move(tilemaps)), _dragThresholdRatio(dragThresholdRatio) {}

void TileSelector::EnterInput(const Touches& touches) {
  if (touches.size() == 1) CheckClickedIn(touches[0].Position);
}

void TileSelector::ExitInput(const Touches& touches) {
  if (touches.size() == 1) CheckClickedOut(touches[0].Position);
}

std::optional<TilePlace> TileSelector::TryRaycastOntoTilemap(vec2 screenPoint) const {
  auto point = _camera->ScreenToWorld({screenPoint, 0});
  // A cell exists for any point, so the map is also asked whether a tile lies in it.
  for (auto& tilemap : _tilemaps)
    if (auto cell = tilemap->CellAt(point); tilemap->At(cell)) return TilePlace{tilemap, cell};
  return std::nullopt;
}

void TileSelector::CheckClickedIn(vec2 screenPoint) {
  _touchStartPoint = screenPoint;
  _clickedInTile = TryRaycastOntoTilemap(screenPoint);
}

void TileSelector::CheckClickedOut(vec2 screenPoint) {
  if (Canvas::At(screenPoint)) return;
  // The exchange uses up the pressed tile, so one press can't select twice.
  auto pressed = std::exchange(_clickedInTile, {}), released = TryRaycastOntoTilemap(screenPoint);
  // Two empty places are equal as well, so the test for a released tile must come first.
  if (released && released == pressed) OnTileSelected.Raise(*released);
  // On a screen 1080 pixels wide with a ratio of 0.1, the finger must stay within 108 pixels in
  // any direction.
  bool isTap = glm::distance(screenPoint, _touchStartPoint) < Screen::Size().x * _dragThresholdRatio;
  if (!released && isTap) OnEmptyMapTapped.Raise();
}
