#pragma once

#include "game/cafe/world/cafe_tile_object.h"
#include "game/cafe/world/world_map_camera_controller.h"

// The cafes on the world map. The map's window knows which one is selected.
class TilemapController : public Component {
 public:
  Ref<WorldMapCameraController> CameraController;
  Ref<Tilemap> InteractableTilemap;
  float FocusCamPosOffsetY = -0.75f;  // leaves room for the panel below the cafe
  Event<vec3> OnCafeTileSelected;     // the middle of its cell

  void SelectCafeTile(int cafeIndex);
  void OnCafeOpened(int cafeIndex);  // it was bought
  CafeTileObject* TryGetCafeTileObject(int cafeIndex) const;

  void Created() override;

 private:
  void OnWorldMapCameraInitialized();
  void OnTileSelected(const TilePlace& tile);
  void ShowInPanel(const CafeTileObject& cafe);

  std::vector<Ref<CafeTileObject>> _cafeTileObjects;
};
