/*
 * Keeps photo mode and the one object that is in focus for the picture, and captures or shares
 * images. SelectPhotoTarget accepts a target only in photo mode and passes it to SetPhotoTarget,
 * which moves the focus.
 */
#include "game/cafe/photographer.h"

#include "game/app/scenes/mobile_input_manager.h"
#include "game/cafe/focusable_object.h"
#include "game/save/photo_util.h"

void Photographer::OnAwake() {
  Listen(CameraRaycaster::OnReceiverDetected, [this](RaycastReceiver* receiver) {
    if (!receiver) OnPhotoTargetNotFound.Raise();
  });
}

void Photographer::EnterPhotoMode(const Action& onStart) {
  // The callback runs before the flag is set, so it still sees photo mode off. On exit the flag is
  // cleared first, so both callbacks run outside photo mode.
  if (onStart) onStart();
  _isPhotoMode = true;
}
void Photographer::ExitPhotoMode(const Action& onEnd) {
  _isPhotoMode = false;
  if (onEnd) onEnd();
}

// ---- what is in the picture

bool Photographer::IsPhotoTargetUpdatable(const FocusableObject& target) const {
  return _isPhotoMode && !target.IsFocused && &target != SelectedPhotoTarget();
}
bool Photographer::SelectPhotoTarget(FocusableObject& target) {
  if (!IsPhotoTargetUpdatable(target)) return false;
  SetPhotoTarget(&target);
  return true;
}
void Photographer::SetPhotoTarget(FocusableObject* target) {
  // The old target loses its focus before the reference is replaced. A null target only clears the
  // focus.
  if (auto before = SelectedPhotoTarget(); before && before->IsFocused) before->Focus(false);
  _selectedPhotoTarget = target;
  if (target && !target->IsFocused) target->Focus(true);
}

namespace {
Task<Picture> Capture(Rect part) {
  // Waits until the frame is fully drawn, or the capture could miss parts of it.
  co_await EndOfFrame();
  co_return part.Width > 0 ? PhotoUtil::CaptureScreen(part) : PhotoUtil::CaptureScreen();
}
}  // namespace
Answer<Picture> Photographer::TakeAPhoto(Rect part) { return Begin(Capture(part)); }
Answer<bool> Photographer::ShareImage(const Picture& image) { return Device::Share(image, "SharedImage"); }
