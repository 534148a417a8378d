/*
 * Leaves orbit mode first, then turns and moves the camera back over the same duration.
 */
#include "game/logic/floor/camera_logic.h"

#include "game/cafe/camera_manager.h"

void CameraLogic::ResetCameraFromFocusMode(float duration) {
  auto camera = CameraManager::Instance();
  camera->DisableOrbitCamera();
  camera->ResetCameraRotation(duration);
  camera->MoveToLastPanZoomCameraDisabledPosition(duration);
}
