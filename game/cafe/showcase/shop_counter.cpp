/*
 * Gives focus to a tapped counter and flies the camera to a fixed place in front of it, with the
 * player's camera controls switched off.
 */
#include "game/cafe/showcase/shop_counter.h"

#include "game/cafe/cafe_scene_manager.h"

vec3 ShopCounter::FocusCameraPosition() const {
  auto way = CafeSceneManager::Instance()->GetCameraAnchor(CameraAnchorType::Cafe).Forward();
  // Steps back against the view direction of the cafe's anchor: a distance of 90 puts the camera
  // 90 units before the counter, then the pivot shifts it.
  return Object().Position() - way * FocusCameraDistance + FocusCameraHeightPivot;
}

void ShopCounter::OnClickObject() {
  if (CanTapFloor()) Focus(true);
}

void ShopCounter::TakeCamera() {
  constexpr float flight = 0.5f;
  CameraManager::Instance()->DisablePanZoomCamera();
  CameraManager::Instance()->DisableOrbitCamera();  // it may still orbit the object that was in focus before
  CameraManager::Instance()->ResetCameraRotation(flight);
  CameraManager::Instance()->Move(FocusCameraPosition(), flight, {.EnablesPanZoomAfter = false});
}
