/*
 * Spawns a copy of the particle template at the object's position, unrotated and evenly scaled,
 * and has it destroyed after a fixed lifetime.
 */
#include "game/cafe/play_particles_on_event.h"

FIELDS(PlayParticlesOnEvent, Effect, ParticleSize, TriggerParticleEffect)

void PlayParticlesOnEvent::TriggerParticleEffect() {
  constexpr double lifetime = 5;
  if (!Effect) {
    Log::Warning("[PlayParticlesOnEvent] {} has no particle template", Object().Name);
    return;
  }
  auto& effect = Effect.Spawn(Object().Position(), FromDegrees(vec3(0)));
  effect.LocalScale = vec3(ParticleSize);
  effect.Destroy(lifetime);
}
