/*
 * Handles the cafes on the world map: their tiles, houses and feedbacks, the arrow over the
 * selected one and window elements that follow something on the map.
 */
#include "game/cafe/world/cafe_tile_object.h"

#include "game/ui/window_context_container.h"
#include "game/ui/windows/world/world_map_window_context.h"

FIELDS(CafeTileObject, CafeIdx, LockedHouse, UnlockedHouse, News, FeedbackPlayerOpen, FeedbackPlayerSelect)
FIELDS(WorldMapSelectionArrow, PosOffsetY, OnUpdatePosition)
FIELDS(FollowOnMap, Follow)

namespace {
void PlayForwards(Feedback& feedback) {
  // Resets the direction first, as the feedback would otherwise keep one set earlier.
  feedback.IsReversed = false;
  feedback.Play();
}
}  // namespace

void CafeTileObject::PlaceCafeTileOnTilemap() {
  // Needs a tilemap above it. A cell that is taken keeps its tile, and the clash is only logged.
  auto& tilemap = *Object().GetAbove<Tilemap>();
  auto cell = tilemap.CellAt(Object().Position());
  if (tilemap.At(cell))
    Log::Error("Tile already exists at ({}, {}) in {}", cell.x, cell.y, tilemap.Object().Name);
  else
    tilemap.Tiles.push_back({.Cell = cell, .Value = CafeIdx});
}

void CafeTileObject::SetLocked(bool isLocked) {
  LockedHouse->SetActive(isLocked);
  UnlockedHouse->SetActive(!isLocked);
}

void CafeTileObject::PlayOpenFeedback() { PlayForwards(*FeedbackPlayerOpen); }
void CafeTileObject::PlaySelectFeedback() { PlayForwards(*FeedbackPlayerSelect); }

void WorldMapSelectionArrow::OnUpdatePosition(vec3 tileWorldPosition) {
  // Keeps the arrow's own depth. The window gets the arrow a frame later, after it has moved.
  Object().SetPosition({tileWorldPosition.x, tileWorldPosition.y + PosOffsetY, Object().Position().z});
  After(NextFrame(), [this] { ContextOf<WorldMapWindowContext>()->ArrowTransform.Set(Object()); });
}

void FollowOnMap::LateFrame() {
  if (auto camera = Camera::Main(); camera && _target)
    Object().SetPosition({vec2(camera->WorldToScreen(_target->Position())), 0});
}
