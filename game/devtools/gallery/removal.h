#pragma once

#include "game/foundation/components/removal.h"

// Removes its object once it is hidden.
class DestroyWhenDisabled : public PoolDespawn {
 public:
  void Disabled() override { Despawn(); }
};

// Removes or hides a particle effect that is over, or the target that it belongs to.
class ParticleAutoDestroyer : public Component {
 public:
  Ref<SceneObject> Target;  // null: its own object
  bool IsJustDisable = false;

  void Enabled() override;

 private:
  Task<> Watch();
};
