/*
 * Turns a tap into a click or a photo target, and leads an object into and out of focus.
 * Focus(true) takes the camera first and then opens the window FocusMode, whose closing calls
 * Focus(false) through OnDequeued. Focus(false) does not move the camera back itself;
 * OnFocusModeDequeued does that afterwards.
 */
#include "game/cafe/focusable_object.h"

#include "game/cafe/camera_logic.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/looks/skin_preview.h"
#include "game/cafe/photographer.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "game/ui/windows/floor/in_game_window_context.h"

void FocusableObject::Destroyed() { OnRemoveInteractableBubble.Raise(); }

void FocusableObject::OnRaycastReceived() {
  if (Photographer::Instance()->IsPhotoMode())
    Photographer::Instance()->SelectPhotoTarget(*this);
  else
    OnClickObject();
}

void FocusableObject::Focus(bool isFocused) {
  if (!isFocused) {
    // First, so that closing the window later does not end the focus a second time.
    ClearFocusModeDequeuedEvent();
    IsFocused = false;
    OnUnfocused();
    return;
  }
  // Focusing again refills the window but leaves the camera as the player turned it.
  if (!IsFocused) TakeCamera();
  IsFocused = true;
  // Without a window, or with Photo open, only the camera is taken: OnFocused is not called,
  // though IsFocused is true.
  if (!UINavigation::Current() || UINavigation::ContainsWindow(WindowName::Photo)) return;
  if (auto preview = Object().Get<SkinPreview>(); preview && preview->OpensSkinWindow()) {
    OpenSkinWindow(*preview);
    return;
  }
  ShowInFocusMode();
  // A story continues on top of the object that it has focused.
  bool isStoryOnTop = UINavigation::IsCurrent(WindowName::Story);
  // Home and Story become Home, FocusMode and Story. OnFocused runs in between, while FocusMode is
  // still on top.
  if (isStoryOnTop) UINavigation::Pop();
  if (auto window = UINavigation::Push(WindowName::FocusMode, {.HidesBefore = true}))
    Listen(window->OnDequeued, &FocusableObject::OnFocusModeDequeued);
  OnFocused();
  if (isStoryOnTop)
    UINavigation::Push(WindowName::Story);
  else
    PlayFocusHaptic();
}

void FocusableObject::TakeCamera() {
  auto view = View();
  // Before orbiting starts, because this remembers the player's view to return to.
  CameraManager::Instance()->DisablePanZoomCamera();
  CameraManager::Instance()->EnableOrbitCamera(view.Target ? *view.Target : Object(), view.ZoomBounds, view.YawLimit,
                                               view.PitchLimit, view.IsBlur);
}

// Both windows may be open already, because the tabs of the skin window lead from one object to another.
void FocusableObject::OpenSkinWindow(SkinPreview& preview) {
  // Names the class to skip any override of ShowInFocusMode.
  FocusableObject::ShowInFocusMode();
  UINavigation::Push(WindowName::FocusMode, {.HidesBefore = true});
  // Asks for the window itself instead of relying on the result of Push, as it may be open
  // already.
  Listen(UIWindow::Get(WindowName::FocusMode)->OnDequeued, &FocusableObject::OnFocusModeDequeued);
  preview.OpenSkinWindow();
}

void FocusableObject::ShowInFocusMode() { ContextOf<FocusModeWindowContext>()->SetContext(*this); }

void FocusableObject::ClearFocusModeDequeuedEvent() {
  if (auto window = UIWindow::Get(WindowName::FocusMode)) StopListening(window->OnDequeued);
}

void FocusableObject::OnFocusModeDequeued() {
  // Ends the focus before the camera starts its way back.
  Focus(false);
  CameraLogic::Instance()->ResetCameraFromFocusMode(0.5f);
}

void FocusableObject::ShowBubble(const Picture& icon, bool isGreen, const std::string& sign) {
  ContextOf<InGameWindowContext>()->AddInteractableBubbleContext(*this, icon, isGreen, sign);
}
