#pragma once

#include "game/cafe/interactable_object.h"

// The signboard over the cafe, as the player has had it painted. Until then its face does not show. A tap leads to its
// paints.
class Logo : public InteractableObject {
 public:
  Ref<SceneObject> Face;
  Ref<Solid> Rim, Ground;  // in the colour of the symbol, and in that of the background
  Ref<Image> Symbol;

  void RefreshLogo();
  void Started() override;

 private:
  void OnRaycastReceived() override;
};
