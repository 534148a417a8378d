#pragma once

#include "game/cafe/focusable_object.h"
#include "game/ui/context_control.h"
#include "game/ui/window_context.h"

ENUM(PhotoMode, None, TakeAPhoto, Share)
ENUM(PhotoEntryPoint, None, Phone, Tower, Mouse)

// The camera: a square viewfinder over the cafe, then the photo, to be shared or posted.
class PhotoWindowContext : public WindowContext, public ICustomBackButton {
 public:
  Property<::PhotoMode> PhotoMode;
  Property<Picture> PhotoTexture, PhotoBackgroundTexture;  // the square, and the whole screen at that moment
  Property<float> PhotoRectSize;                           // in units of the canvas
  Property<float> PhotoImageAlpha;
  Property<Rgba> PhotoFrameColor;  // of everything outside the picture
  Property<bool> IsPhotoRewardGrantable;
  Property<std::string> PhotoRewardAmount;
  Property<bool> IsPhotoAppFeedUnlocked, IsPhotoAppFeedReachedMax;
  Property<bool> IsFX, IsFrame;
  Event<> WhiteFlashEffectTrigger;
  PhotoEntryPoint ViewEntryPoint{};  // where the close button leads

  static void Open(PhotoEntryPoint from);  // replaces all windows in the next frame; only in a cafe

  void PressCenterButton();  // takes the photo, or shares it
  void PressCloseButton();
  void PressPhotoAppButton();
  void PressFXButton();
  void PressSetFrameButton();
  void OnBackRequested() override { PressCloseButton(); }

 protected:
  void OnShowing() override;
  void OnHiding() override { StopRoutine(_clock); }
  void OnDequeueing() override;
  void OnDequeued() override;

 private:
  void Enter(PhotoEntryPoint from);
  Task<> KeepEffect();
  void FollowReward();
  void OnPhotoTargetNotFound();
  Rect CaptureRect() const;
  Task<> TakePhoto();
  void CountPhoto();
  void ShowViewfinder();
  void PutPhotoAway();
  void ReturnToFocus(FocusableObject& target);

  Ref<FocusableObject> _previousTarget;
  Routine _shot, _clock;
};
