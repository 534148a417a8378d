#pragma once

#include "game/cafe/world/camera_2d_pan_control.h"
#include "game/cafe/world/camera_2d_zoom_control.h"
#include "game/cafe/world/tile_selector.h"

// The camera of the world map: fingers drag it, pinch it and tap its tiles. A wheel zooms, too.
class WorldMapCameraController : public Component {
 public:
  // Dragging. The speed applies to the farthest view; damping is a rate per second.
  vec3 InitPos{0, 0, -5};
  vec2 PanBoundsX{-5, 5}, PanBoundsY{-5, 5};
  float PanBoundsPadding = 2, PanSpeedTouch = 7.5f, PanDampingTouch = 8.5f;

  // Pinching. The speed is per pixel.
  float InitZoomValue = 3, SelectionZoomValue = 3;
  vec2 ZoomBounds{0.5f, 5};
  float ZoomBoundsPadding = 0.5f, ZoomSpeedTouch = 0.03f, ZoomDampingTouch = 10;

  // Tapping.
  float DragThresholdRatio = 0.1f;
  std::vector<Ref<Tilemap>> InteractableTilemaps;

  Event<> OnInitialized;
  Event<TilePlace> OnTileSelected;

  void FocusOn(vec3 worldPosition);  // glides there, and ignores touches until it arrives
  void Focus(vec3 worldPosition, float offsetY) { FocusOn(worldPosition + vec3(0, offsetY, 0)); }
  void SetCameraPosition(vec3 position) { _pan->SetPosition(position); }
  bool IsGliding() const { return !_input.IsDetectingInput(); }
  static float CalculatePanSpeedMultiplierBy(float normalizedZoomValue) { return normalizedZoomValue * 0.8f + 0.2f; }

  void Created() override;
  void Started() override;
  void Frame() override;

 private:
  void OnBeginTouch(const Touches& touches);
  void OnTouch(const Touches& touches);
  void OnEndTouch(const Touches& touches);
  void ZoomByWheel();
  void ZoomValueChanged(float normalizedZoomValue);
  void TileSelected(const TilePlace& tile);
  Task<> IgnoreTouchesFor(double seconds);

  CameraInputControl _input;
  std::optional<Camera2DPanControl> _pan;
  std::optional<Camera2DZoomControl> _zoom;
  std::optional<TileSelector> _tileSelector;
};
