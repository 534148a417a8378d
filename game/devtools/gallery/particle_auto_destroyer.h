#pragma once

// Retires a particle effect that is over, or the target that it belongs to.
class ParticleAutoDestroyer : public Component {
 public:
  Ref<SceneObject> Target;  // else its own object
  bool IsJustDisable = false;

  void Enabled() override;

 private:
  Task<> Watch();
};
