#pragma once

#include "game/app/scenes/scene_control.h"
#include "game/cafe/world/tilemap_controller.h"
#include "game/devtools/finger.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/world/world_map_window_context.h"

namespace CafeMap {

// Makes the next touch on the way to that cafe's panel. Returns false if the panel is open.
inline bool Select(int cafeIndex) {
  auto window = ContextOf<WorldMapWindowContext>();
  if (window->IsContentsActive.Get())
    return window->CafeIndex.Get() != cafeIndex && Finger::Press("WorldMap/Panel/Fold");
  auto map = Scenes::FindFirst<TilemapController>();
  if (!map) return false;
  auto camera = map->CameraController->Object().Get<Camera>();
  PlayScript::Touch(vec2(camera->WorldToScreen(map->TryGetCafeTileObject(cafeIndex)->Object().Position())));
  return true;
}

}  // namespace CafeMap
