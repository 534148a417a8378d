/*
 * Passes requests on to the camera manager, and puts together the way back from focus mode: end
 * the orbit, turn home, move to the remembered place.
 */
#include "game/cafe/camera_logic.h"

#include "game/cafe/camera_manager.h"

FIELDS(CameraLogic)

void CameraLogic::AllowPan(bool isAllowed) { CameraManager::Instance()->AllowPan(isAllowed); }
void CameraLogic::AllowZoom(bool isAllowed) { CameraManager::Instance()->AllowZoom(isAllowed); }
void CameraLogic::AllowOrbit(bool isAllowed) {
  if (isAllowed)
    CameraManager::Instance()->EnableOrbitCamera();
  else
    CameraManager::Instance()->DisableOrbitCamera();
}
bool CameraLogic::IsCameraMoving() const { return CameraManager::Instance()->IsCameraMoving(); }

void CameraLogic::ResetCameraFromFocusMode(float duration) {
  duration = std::max(0.f, duration);
  auto camera = CameraManager::Instance();
  camera->DisableOrbitCamera();
  camera->ResetCameraRotation(duration);
  auto giveBack = [camera] {
    if (!camera->IsCameraOrbiting()) camera->EnablePanZoomCamera();
  };
  // The move must not switch pan and zoom on by itself: another object may have come into focus on
  // the way, and giveBack checks for that first.
  camera->MoveToLastPanZoomCameraDisabledPosition(duration, {.EnablesPanZoomAfter = false, .OnComplete = giveBack});
}
