/*
 * Owns the parts that steer the world map's camera and passes events between them. Each frame, the
 * input control turns touches into gestures, which set targets for pan and zoom or reach the tile
 * selector; then pan and zoom move the camera. A selected tile or a call of FocusOn starts a
 * glide, during which touches and the wheel are ignored. Zooming also adjusts the speed of
 * panning.
 */
#include "game/cafe/world/world_map_camera_controller.h"

#include "game/ui/window_context_container.h"
#include "game/ui/windows/world/world_map_window_context.h"

FIELDS(WorldMapCameraController, InitPos, PanBoundsX, PanBoundsY, PanBoundsPadding, PanSpeedTouch, PanDampingTouch,
       InitZoomValue, SelectionZoomValue, ZoomBounds, ZoomBoundsPadding, ZoomSpeedTouch, ZoomDampingTouch,
       DragThresholdRatio, InteractableTilemaps)

void WorldMapCameraController::Created() {
  // The controls need the camera, so they exist only from here on. Frame, FocusOn and
  // SetCameraPosition use them unchecked and must not run earlier. Bounds and damping are copied;
  // changing those fields later has no effect on the controls.
  auto& camera = *Object().Get<Camera>();
  _pan.emplace(camera, InitPos, PanSpeedTouch, PanDampingTouch, SoftBounds{PanBoundsX, PanBoundsPadding},
               SoftBounds{PanBoundsY, PanBoundsPadding});
  _zoom.emplace(camera, InitZoomValue, ZoomSpeedTouch, ZoomDampingTouch, SoftBounds{ZoomBounds, ZoomBoundsPadding});
  _tileSelector.emplace(camera, InteractableTilemaps, DragThresholdRatio);

  Listen(_input.OnBeginTouch, &WorldMapCameraController::OnBeginTouch);
  Listen(_input.OnTouch, &WorldMapCameraController::OnTouch);
  Listen(_input.OnEndTouch, &WorldMapCameraController::OnEndTouch);
  Listen(_zoom->OnZoomValueChanged, &WorldMapCameraController::ZoomValueChanged);
  Listen(_tileSelector->OnTileSelected, &WorldMapCameraController::TileSelected);
  Listen(_tileSelector->OnEmptyMapTapped, [] { ContextOf<WorldMapWindowContext>()->CloseContent(); });
}

void WorldMapCameraController::Started() { OnInitialized.Raise(); }

void WorldMapCameraController::Frame() {
  // Gestures come first, so that the targets they set take effect in the same frame.
  _input.Tick();
  // Asks Input directly, because the input control raises no events during a glide.
  if (Input::Touches().empty()) {  // several fingers lifted at once end no drag themselves
    _pan->ResetTrackingInfos();
    _zoom->ResetTrackingInfos();
  }
  ZoomByWheel();
  _pan->Tick();
  _zoom->Tick();
}

void WorldMapCameraController::ZoomByWheel() {
  float steps = Input::Wheel();
  if (steps != 0 && _input.IsDetectingInput() && !Canvas::At(Input::Pointer())) _zoom->Turn(steps);
}

void WorldMapCameraController::FocusOn(vec3 worldPosition) {
  // Must precede the estimate below: it may pull the camera inside its soft ends, and the time is
  // measured from there. The time covers the pan, not the zoom.
  _pan->SetTargetPosition(worldPosition);
  _zoom->SetZoomValue(SelectionZoomValue);
  StartRoutine(IgnoreTouchesFor(_pan->CalculateEstimatedMoveTimeSec(worldPosition)));
}

Task<> WorldMapCameraController::IgnoreTouchesFor(double seconds) {
  // A finger that comes down during the wait has passed its Began phase by the end, so it has no
  // effect until it is lifted and put down again.
  _input.SetInputDetecting(false);
  co_await Seconds(seconds);
  _input.SetInputDetecting(true);
}

void WorldMapCameraController::OnBeginTouch(const Touches& touches) {
  // Each part picks its gestures by the number of fingers: one starts a drag and a possible tap,
  // two start a pinch.
  _pan->EnterInput(touches);
  _zoom->EnterInput(touches);
  _tileSelector->EnterInput(touches);
}

void WorldMapCameraController::OnTouch(const Touches& touches) {
  _pan->KeepInput(touches);
  _zoom->KeepInput(touches);
}

void WorldMapCameraController::OnEndTouch(const Touches& touches) {
  _pan->ExitInput(touches);
  _zoom->ExitInput(touches);
  _tileSelector->ExitInput(touches);
}

void WorldMapCameraController::ZoomValueChanged(float normalizedZoomValue) {
  // A close view shows less of the map, so the same drag has to move the camera less. The factor
  // runs from 0.2 to 1: a normalized zoom of 0.56 gives about 0.64, which turns a speed of 7.5
  // into about 4.8.
  _pan->SetSpeed(CalculatePanSpeedMultiplierBy(normalizedZoomValue) * PanSpeedTouch);
}

void WorldMapCameraController::TileSelected(const TilePlace& tile) {
  // Comes before the event, so that a listener can replace this target with its own, as
  // TilemapController does.
  FocusOn(tile.Map->CenterOf(tile.Cell));
  OnTileSelected.Raise(tile);
  ContextOf<WorldMapWindowContext>()->IsContentsActive.Set(true);
}
