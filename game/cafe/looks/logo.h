#pragma once

#include "game/cafe/interactable_object.h"

// The signboard above the cafe. Its face is hidden until the player has painted it. A tap opens the window for that.
class Logo : public InteractableObject {
 public:
  Ref<SceneObject> Face;
  Ref<Solid> Rim, Ground;  // in the colours of the symbol and of the background
  Ref<Image> Symbol;

  void RefreshLogo();
  void Started() override;

 private:
  void OnRaycastReceived() override;
};
