#pragma once

#include "game/app/scenes/scene_control.h"
#include "game/cafe/world/tilemap_controller.h"
#include "game/devtools/finger.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/world/world_map_window_context.h"

namespace CafeMap {

// The cafe, or the nearest one in sight if it is beyond the edge: selecting that one moves the map towards it.
inline vec2 PlaceToTouch(const TilemapController& map, int cafeIndex) {
  auto camera = map.CameraController->Object().Get<Camera>();
  auto placeOf = [&](CafeTileObject& cafe) { return vec2(camera->WorldToScreen(cafe.Object().Position())); };
  auto wanted = placeOf(*map.TryGetCafeTileObject(cafeIndex));
  auto nearest = Screen::Size() / 2.f;
  float distance = INFINITY;
  for (int i = 0; auto cafe = map.TryGetCafeTileObject(i); i++) {
    auto place = placeOf(*cafe);
    bool isInSight = Rect{0, 0, Screen::Size().x, Screen::Size().y}.Contains(place);
    if (!isInSight || glm::distance(place, wanted) >= distance) continue;
    nearest = place;
    distance = glm::distance(place, wanted);
  }
  return nearest;
}

// Makes the next touch on the way to that cafe's panel. Returns false if the panel is open.
inline bool Select(int cafeIndex) {
  auto window = ContextOf<WorldMapWindowContext>();
  if (window->IsContentsActive.Get())
    return window->CafeIndex.Get() != cafeIndex && Finger::Press("WorldMap/Panel/Fold");
  auto map = Scenes::FindFirst<TilemapController>();
  if (!map) return false;
  PlayScript::Touch(PlaceToTouch(*map, cafeIndex));
  return true;
}

}  // namespace CafeMap
