#pragma once

// What takes taps on the floor while it is enabled.
class InteractableObject : public Component {
 public:
  Event<> OnRemoveInteractableObject;  // it takes no more taps, or what asked for one has gone

  static bool CanTapFloor();  // at home, with the camera at rest
  static void PlayTapHaptic();

  void Enabled() override;
  void Disabled() override;

 protected:
  virtual void OnRaycastReceived() = 0;
};
