/*
 * Connects an object to the taps that its RaycastReceiver reports while it is enabled, and tells
 * listeners when it stops taking them.
 */
#include "game/cafe/interactable_object.h"

#include "game/app/scenes/mobile_input_manager.h"
#include "game/cafe/camera_manager.h"
#include "game/foundation/haptic_util.h"
#include "game/ui/ui_navigation.h"

bool InteractableObject::CanTapFloor() {
  return UINavigation::IsCurrent(WindowName::Home) && !CameraManager::Instance()->IsCameraMoving();
}

void InteractableObject::PlayTapHaptic() { HapticUtil::PlayTap(); }

void InteractableObject::Enabled() {
  Listen(RaycastReceiver::Of(Object()).OnReceived, &InteractableObject::OnRaycastReceived);
}

void InteractableObject::Disabled() {
  // Without a receiver there is nothing to stop, yet the event below is still raised.
  if (auto receiver = Object().Get<RaycastReceiver>()) StopListening(receiver->OnReceived);
  OnRemoveInteractableObject.Raise();
}
