#pragma once

#include "game/cafe/interactable_object.h"
#include "game/ui/window_name.h"

class SkinPreview;

// An object on the floor that can be tapped, and can have the camera and the window FocusMode to itself.
class FocusableObject : public InteractableObject {
 public:
  Event<> OnRemoveInteractableBubble;  // removes the bubble above it
  bool IsFocused = false;

  virtual void OnClickObject() = 0;
  virtual void OnClickBubble() { OnClickObject(); }
  virtual vec3 InteractableBubblePivot() const { return {0, 200, 0}; }  // offset from its place on the screen
  virtual bool IsCameraTarget() const { return true; }                  // the focus mode offers to take its photo
  void Focus(bool isFocused);
  void ClearFocusModeDequeuedEvent();  // closing the window no longer ends the focus

  void Destroyed() override;

 protected:
  struct OrbitView {
    vec2 ZoomBounds{25, 35};
    float YawLimit = 45, PitchLimit = 45;
    bool IsBlur = true;
    SceneObject* Target = nullptr;  // null: the object itself
  };
  virtual OrbitView View() const { return {}; }
  virtual void TakeCamera();       // lets it orbit this object, within the limits of View()
  virtual void ShowInFocusMode();  // fills the window
  virtual void OnFocused() {}      // the window is open
  virtual void OnUnfocused() {}    // however the focus ended
  virtual void OnFocusModeDequeued();
  virtual void PlayFocusHaptic() const { PlayTapHaptic(); }

  void ShowBubble(const Picture& icon, bool isGreen = false, const std::string& sign = "");

 private:
  void OnRaycastReceived() override;
  void OpenSkinWindow(SkinPreview& preview);
};
