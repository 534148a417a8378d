#pragma once

// An object on the floor that takes taps while it is enabled.
class InteractableObject : public Component {
 public:
  Event<> OnRemoveInteractableObject;  // it no longer takes taps, or no longer asks for one

  static bool CanTapFloor();  // at home, with the camera at rest
  static void PlayTapHaptic();

  void Enabled() override;
  void Disabled() override;

 protected:
  virtual void OnRaycastReceived() = 0;
};
