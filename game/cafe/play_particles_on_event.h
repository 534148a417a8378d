#pragma once

// Shows an effect at its place when a timeline or a window asks for it.
class PlayParticlesOnEvent : public Component {
 public:
  Template Effect;
  float ParticleSize = 1;

  void TriggerParticleEffect();
};
