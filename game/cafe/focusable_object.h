#pragma once

#include "game/cafe/interactable_object.h"
#include "game/ui/window_name.h"

class SkinPreview;

// What stands or walks on the floor, can be tapped, and can have the camera and the window FocusMode to itself.
class FocusableObject : public InteractableObject {
 public:
  Event<> OnRemoveInteractableBubble;  // the bubble over it has to go
  bool IsFocused = false;

  virtual void OnClickObject() = 0;
  virtual void OnClickBubble() { OnClickObject(); }
  virtual vec3 InteractableBubblePivot() const { return {0, 200, 0}; }  // from its place on the screen
  virtual bool IsCameraTarget() const { return true; }                  // the focus mode offers to take its photo
  void Focus(bool isFocused);
  void ClearFocusModeDequeuedEvent();  // what follows is no reason to lose the focus

  void Destroyed() override;

 protected:
  struct OrbitView {
    vec2 ZoomBounds{25, 35};
    float YawLimit = 45, PitchLimit = 45;
    bool IsBlur = true;
    SceneObject* Target = nullptr;  // none: the object itself
  };
  virtual OrbitView View() const { return {}; }
  virtual void TakeCamera();       // it circles this object, within that view
  virtual void ShowInFocusMode();  // fills the window
  virtual void OnFocused() {}      // the window is open
  virtual void OnFocusModeDequeued();
  virtual void PlayFocusHaptic() const { PlayTapHaptic(); }

  void ShowBubble(const Picture& icon, bool isGreen = false, const std::string& sign = "");

 private:
  void OnRaycastReceived() override;
  void OpenSkinWindow(SkinPreview& preview);
};
