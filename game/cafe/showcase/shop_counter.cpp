#include "game/cafe/showcase/shop_counter.h"

#include "game/cafe/camera_manager.h"

vec3 ShopCounter::FocusCameraPosition() const {
  auto way = CameraManager::Instance()->GetCamera(CameraType::Main)->Object().Forward();
  return Object().Position() - way * FocusCameraDistance + FocusCameraHeightPivot;
}

void ShopCounter::OnClickObject() {
  if (CanTapFloor()) Focus(true);
}

void ShopCounter::TakeCamera() {
  constexpr float flight = 0.5f;
  CameraManager::Instance()->DisablePanZoomCamera();
  CameraManager::Instance()->Move(FocusCameraPosition(), flight, {.EnablesPanZoomAfter = false});
}
